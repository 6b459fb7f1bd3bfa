using System;
using System.Collections.Generic;
using System.Globalization;

namespace Generators;

/// <summary>Reads the text table of the message classes; its head explains the format.</summary>
internal static class CatalogueReader
{
    private const string Continuation = "        ";

    public static List<CatalogueModule> Read(string text)
    {
        var modules = new List<CatalogueModule>();
        var message = new CatalogueMessage(0, "");
        foreach (var line in JoinedLines(text))
        {
            var words = line.Split(new[] { ' ' }, StringSplitOptions.RemoveEmptyEntries);
            switch (words[0])
            {
                case "module":
                    modules.Add(new CatalogueModule(Number(words[1])));
                    break;
                case "record":
                case "plain":
                    Last(modules).Classes.Add(new CatalogueClass(words[1], 0, null, Fields(words, 2)));
                    break;
                case "unlisted":
                    Last(modules).Classes.Add(new CatalogueClass(words[1], 0, Number(words[2]), Fields(words, 3)));
                    break;
                case "tos":
                    message.Tos = Direction(message, words);
                    Last(modules).Classes.Add(message.Tos);
                    break;
                case "toc":
                    message.Toc = Direction(message, words);
                    message.IsHandledByCore = words.Length > 1 && words[1] == "core";
                    Last(modules).Classes.Add(message.Toc);
                    break;
                default:
                    message = new CatalogueMessage(Number(words[0]), words[1]);
                    Last(modules).Messages.Add(message);
                    break;
            }
        }

        return modules;
    }

    private static CatalogueClass Direction(CatalogueMessage message, string[] words)
    {
        var first = 1;
        var ownId = message.Id;
        if (first < words.Length && words[first] == "core")
        {
            first++;
        }

        if (first < words.Length && words[first].StartsWith("__ID=", StringComparison.Ordinal))
        {
            ownId = Number(words[first++].Substring("__ID=".Length));
        }

        return new CatalogueClass(message.Stem + "_" + words[0], message.Id, ownId, Fields(words, first));
    }

    private static List<CatalogueField> Fields(string[] words, int first)
    {
        var fields = new List<CatalogueField>();
        for (var i = first; i < words.Length; i++)
        {
            var parts = words[i].Split(':', '=');
            if (parts.Length < 2)
            {
                throw new FormatException("not a field: " + words[i]);
            }

            fields.Add(new CatalogueField(parts[0], parts[1], parts.Length > 2 ? parts[2] : null));
        }

        return fields;
    }

    private static IEnumerable<string> JoinedLines(string text)
    {
        string? joined = null;
        foreach (var raw in text.Split('\n'))
        {
            var line = raw.TrimEnd();
            if (line.Length == 0 || line[0] == '#')
            {
                continue;
            }

            if (line.StartsWith(Continuation, StringComparison.Ordinal))
            {
                joined += line;
                continue;
            }

            if (joined != null)
            {
                yield return joined;
            }

            joined = line;
        }

        if (joined != null)
        {
            yield return joined;
        }
    }

    private static CatalogueModule Last(List<CatalogueModule> modules) => modules[modules.Count - 1];

    private static int Number(string word) => int.Parse(word, CultureInfo.InvariantCulture);
}
