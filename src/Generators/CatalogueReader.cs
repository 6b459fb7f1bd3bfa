/*
 * Parses the table in the constructor, line by line, and leaves the result in Modules and Faults.
 * The fields message, type and line are the context between lines: a direction belongs to the last
 * message, and an indented line continues the last class. Read chooses by the first word, and the
 * Add methods check and store what they are given. References to records are checked only after
 * the last line, since a record may stand below its first use.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Generators;

/// <summary>
/// Reads the text table of message classes; its head explains the format. After a faulty line, reading continues.
/// </summary>
internal sealed class CatalogueReader
{
    private const string Continuation = "        ";
    private const string OwnId = "__ID=";

    private readonly HashSet<string> names = new();
    private readonly List<(int Line, CatalogueClass Type, CatalogueField Field)> recordFields = new();
    /// <summary>
    /// The message that "tos" and "toc" lines belong to; null after a module line.
    /// </summary>
    private CatalogueMessage? message;
    /// <summary>
    /// The class that takes further fields; null after a module or message line, so that fields
    /// cannot slip into an earlier class.
    /// </summary>
    private CatalogueClass? type;
    private int line;

    public CatalogueReader(string text)
    {
        foreach (var raw in text.Split('\n'))
        {
            // Skipped lines count too, so that faults carry the line's number in the text, from 1.
            line++;
            var words = raw.Split(new[] { ' ', '\t', '\r' }, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || raw[0] == '#') continue;
            // This test comes first, so an indented field may have any name, even "module".
            // Without a class above, an indented line is read like any other.
            if (raw.StartsWith(Continuation, StringComparison.Ordinal) && type != null) AddFields(words, 0);
            else if (words[0] == "module") AddModule(words);
            else if (Modules.Count == 0) Fault("a module comes first, as in \"module 2 client\"");
            else Read(words);
        }
        // The line number was stored with the field, because the counter now stands at the end of
        // the text. Removing the field leaves no reference to a record that does not exist.
        foreach (var (at, holder, field) in recordFields)
        {
            if (names.Contains(field.Element)) continue;
            Faults.Add((at, $"there is no record \"{field.Element}\""));
            holder.Fields.Remove(field);
        }
    }

    public List<CatalogueModule> Modules { get; } = new();

    /// <summary>The faults, by line.</summary>
    public List<(int Line, string What)> Faults { get; } = new();

    /// <summary>
    /// Fails while there is no module, so callers must make sure that one exists.
    /// </summary>
    private CatalogueModule Module => Modules[Modules.Count - 1];

    private void Read(string[] words)
    {
        switch (words[0])
        {
            case "record" or "plain" when words.Length > 1:
                AddClass(words[1], 0, null, words, 2);
                break;
            case "unlisted" when words.Length > 2 && int.TryParse(words[2], out var ownId):
                AddClass(words[1], 0, ownId, words, 3);
                break;
            case "record" or "plain":
                Fault($"\"{words[0]}\" needs a name");
                break;
            case "unlisted":
                Fault("an unlisted message needs a name and a number, as in \"unlisted m_fight_relive_toc 543\"");
                break;
            case "tos" or "toc" when message is null:
                Fault($"\"{words[0]}\" needs a message above it, as in \"202 m_client_login\"");
                break;
            case "tos" when message != null:
                message.Tos = AddDirection(message, words);
                break;
            case "toc" when message != null:
                // The word "core" is recorded only for this direction; AddDirection skips it for
                // both.
                message.IsHandledByCore = words.Length > 1 && words[1] == "core";
                message.Toc = AddDirection(message, words);
                break;
            default:
                AddMessage(words);
                break;
        }
    }

    private void AddModule(string[] words)
    {
        // Numbers may leave gaps but must ascend. After a fault, the lines below are still checked
        // against the module before, if there is one.
        if (words.Length > 1 && int.TryParse(words[1], out var number) && (Modules.Count == 0 || number > Module.Number))
            Modules.Add(new CatalogueModule(number));
        else
            Fault("a module needs a number above that of the one before, as in \"module 2 client\"");
        (message, type) = (null, null);
    }

    private void AddMessage(string[] words)
    {
        type = null;
        if (!int.TryParse(words[0], out var id))
        {
            Fault($"\"{words[0]}\" cannot begin a line: a message begins with its number, further fields with eight blanks");
            return;
        }
        // The message is set before the checks, so that the directions below a rejected message do
        // not cause further faults.
        message = new CatalogueMessage(id, words.Length > 1 ? words[1] : "");
        // The first message is compared with the number just below the module's range: in module 2
        // that is 199, so 200 is allowed.
        var last = Module.Messages.LastOrDefault()?.Id ?? Module.Number * 100 - 1;
        if (words.Length != 2)
            Fault($"a message has a number and a name, as in \"{id} m_client_login\"; "
                + "its fields stand below, behind \"tos\" and \"toc\"");
        else if (id / 100 != Module.Number)
            Fault($"the module {Module.Number} holds the messages {Module.Number}00 to {Module.Number}99, not {id}");
        else if (id <= last) Fault($"the numbers ascend, so {id} cannot follow {last}");
        else Module.Messages.Add(message);
    }

    private CatalogueClass AddDirection(CatalogueMessage of, string[] words)
    {
        var first = words.Length > 1 && words[1] == "core" ? 2 : 1;
        var ownId = of.Id;
        // The index moves on only if the word has the prefix, and even if its number is bad, so
        // the word is not taken for a field. For message 202, "toc __ID=543" gives the wire id 202
        // and the own id 543.
        if (first < words.Length && words[first].StartsWith(OwnId, StringComparison.Ordinal)
            && !int.TryParse(words[first++].Substring(OwnId.Length), out ownId))
            Fault($"{OwnId} needs a number");
        return AddClass(of.Stem + "_" + words[0], of.Id, ownId, words, first);
    }

    private CatalogueClass AddClass(string name, int wireId, int? ownId, string[] words, int first)
    {
        // The class becomes the current one even if its name is rejected, so its fields are still
        // checked, but then it does not enter the module.
        type = new CatalogueClass(name, wireId, ownId, new List<CatalogueField>());
        if (!Word.CanBeName(name)) Fault($"\"{name}\" cannot be a name");
        else if (!names.Add(name)) Fault($"there is a \"{name}\" already");
        else Module.Classes.Add(type);
        AddFields(words, first);
        return type;
    }

    private void AddFields(string[] words, int first)
    {
        foreach (var word in words.Skip(first))
        {
            // "pos:p_pos" gives the name pos, the type p_pos and no initial value; a third part
            // would be the initial value.
            var parts = word.Split(':', '=');
            var field = new CatalogueField(parts[0], parts.Length > 1 ? parts[1] : "", parts.Length > 2 ? parts[2] : null);
            if (ProblemOf(field) is { } problem)
            {
                Fault($"\"{word}\": {problem}");
                continue;
            }
            if (field.IsRecord) recordFields.Add((line, type!, field));
            type!.Fields.Add(field);
        }
    }

    /// <summary>
    /// Returns null for a field without a problem. The checks for duplicates see fields from
    /// earlier lines of the same class too.
    /// </summary>
    private string? ProblemOf(CatalogueField field)
    {
        if (!Word.CanBeName(field.Name)) return "this cannot be a field's name";
        if (type!.Fields.Exists(known => known.Name == field.Name)) return "there is a field of that name already";
        var isSimple = FieldType.All.TryGetValue(field.Element, out var known);
        if (!isSimple && !field.IsRecord)
            return $"a field is written name:type, and its type is {string.Join(", ", FieldType.All.Keys)} "
                + "or a record like p_pos";
        // Only a simple type that is not an array can have an initial value, so "pos:p_pos=0" is
        // rejected.
        if (field.Initial is null || isSimple && !field.IsArray && known!.Accepts(field.Initial)) return null;
        return $"\"{field.Initial}\" cannot be its initial value";
    }

    private void Fault(string what) => Faults.Add((line, what));
}
