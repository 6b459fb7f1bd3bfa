/*
 * Writes an object's fields as text in two layouts: PrintProto inline and DescribeProto in
 * indented lines. Both check EnableProto, then walk the fields from FieldsOf, which also masks
 * tokens, and choose by the field's declared type: plain values are written directly, arrays and
 * maps by a helper, and records by recursion; fields of other types are left out. The recursion
 * carries a depth, and the length is checked between parts, so large data ends in dots. In the
 * inline layout each part must end with a comma and a space, since Close relies on it.
 */
using System.Reflection;
using System.Text;

namespace GameBase.UtilsExt;

/// <summary>
/// Messages, records and other plain objects as text for the log. Empty while <see cref="EnableProto"/> is off.
/// </summary>
public static partial class Util
{
    private const string Masked = "***";
    /// <summary>
    /// A line of plain array elements is written once it is longer than this: elements such as
    /// "1000000;" have 8 characters, so five of them make 40 and fill a line.
    /// </summary>
    private const int LongestElementLine = 39;

    // Limits for data from a server: deeper or later parts are written as dots.
    private const int DeepestText = 40;
    /// <summary>
    /// Checked between parts, so a builder can exceed it by the part written last.
    /// </summary>
    private const int LongestText = 200_000;
    private const string More = "...";

    /// <summary>
    /// Types that are written as plain values. Of all others, only records, arrays and dictionaries are written.
    /// </summary>
    [NotForScripts]
    public static bool IsGeneralType(Type type) =>
        type.IsEnum || type == typeof(byte) || type == typeof(int) || type == typeof(bool) || type == typeof(float)
        || type == typeof(long) || type == typeof(double) || type == typeof(string);

    /// <summary>In one line, except for the content of nested records. Callers pass no `space`.</summary>
    public static string PrintProto(object? obj, string? space = null)
    {
        if (!EnableProto) return "";
        var text = new StringBuilder();
        Print(text, obj, space, 0);
        return text.ToString();
    }

    /// <summary>In lines that end with a carriage return, indented with tabs.</summary>
    public static string DescribeProto(object? obj, int level, bool firstTab, bool lastNewline) =>
        EnableProto ? Describe(obj, level, firstTab, lastNewline, 0) : "";

    /// <summary>
    /// The level sets the tabs and the depth limits the recursion. They differ because an array's
    /// elements are indented by two levels but are only one step deeper.
    /// </summary>
    private static string Describe(object? obj, int level, bool firstTab, bool lastNewline, int depth)
    {
        var indent = new string('\t', level);
        if (obj is null || IsGeneralType(obj.GetType()))
        {
            // Only this layout puts strings in quotes, so the text "null" differs from a null
            // value.
            var value = obj is string ? $"\"{obj}\"" : PlainText(obj);
            return (firstTab ? indent : "") + value + (lastNewline ? "\r" : "");
        }
        // The outermost object has depth 0, so objects at depth 41 become dots, while plain values
        // at that depth have already been returned above.
        if (depth > DeepestText) return More;
        var text = new StringBuilder();
        // Without firstTab the caller has already begun the line, so a plain or record field that
        // comes first gets no indent.
        var prefix = firstTab ? indent : "";
        foreach (var (name, type, value) in FieldsOf(obj))
        {
            if (text.Length > LongestText) break;
            if (IsGeneralType(type))
            {
                text.Append($"{prefix}{name} = {Describe(value, 0, false, true, depth)}");
            }
            else if (type.IsArray)
            {
                DescribeArray(text, name, type, (Array?)value, level, depth);
            }
            else if (type == typeof(Dictionary<string, object>))
            {
                DescribeMap(text, name, (Dictionary<string, object?>?)value, indent);
                continue;
            }
            else if (IsRecord(type))
            {
                text.Append(value is null
                    ? $"{prefix}{name} = null\r"
                    : $"{prefix}{name} = \r{Describe(value, level + 1, true, true, depth + 1)}");
            }
            else
            {
                // Nothing was written, so the next field still counts as the first.
                continue;
            }
            prefix = indent;
        }
        // A nested text that was cut here is still over the limit with its dots, so the outer loop
        // stops as well.
        if (text.Length > LongestText) text.Remove(LongestText, text.Length - LongestText).Append(More);
        // The caller ends the line itself, as DescribeArray does with a semicolon.
        if (!lastNewline && text.Length > 0 && text[^1] == '\r') text.Length--;
        return text.ToString();
    }

    private static void Print(StringBuilder text, object? obj, string? space, int depth)
    {
        if (obj is null || IsGeneralType(obj.GetType()))
        {
            text.Append(PlainText(obj));
            return;
        }
        if (depth > DeepestText || text.Length > LongestText)
        {
            text.Append(More);
            return;
        }
        // Null keeps the fields on one line. The outermost call then passes "" on, so the record,
        // array and map fields of a nested record start on new lines with 4 spaces, and each
        // further level adds 4.
        var indent = space switch
        {
            null => "",
            "" => "\n    ",
            _ => space + "    ",
        };
        var itemIndent = indent.Length == 0 ? "" : indent + "    ";
        text.Append("{ ");
        foreach (var (name, type, value) in FieldsOf(obj))
        {
            if (IsFull(text)) break;
            if (IsGeneralType(type))
            {
                text.Append($"{name}={PlainText(value)}, ");
            }
            else if (type.IsArray)
            {
                PrintArray(text, $"{indent}{name}({ElementName(type)}", type, (Array?)value, indent, itemIndent, depth);
            }
            else if (type == typeof(Dictionary<string, object>))
            {
                PrintMap(text, indent + name, (Dictionary<string, object?>?)value, itemIndent, depth);
            }
            else if (IsRecord(type))
            {
                text.Append($"{indent}{name}=");
                Print(text, value, indent, depth + 1);
                text.Append(", ");
            }
        }
        Close(text, "}");
    }

    private static void PrintArray(
        StringBuilder text, string head, Type type, Array? array, string indent, string itemIndent, int depth)
    {
        if (array is null)
        {
            text.Append($"{head})=null, ");
            return;
        }
        text.Append($"{head},Length={array.Length})=[");
        // The declared element type decides the layout; Print looks at each element's own type.
        var isPlain = IsGeneralType(type.GetElementType()!);
        for (var i = 0; i < array.Length && !IsFull(text); i++)
        {
            text.Append($"{(isPlain ? "" : itemIndent)}[{i}]=");
            Print(text, array.GetValue(i), indent, depth + 1);
            text.Append(", ");
        }
        // An empty array has no comma to remove, so the equals sign goes: "ids(Int32,Length=0)=["
        // becomes "ids(Int32,Length=0)[], ".
        Close(text, "], ");
    }

    private static void PrintMap(StringBuilder text, string head, Dictionary<string, object?>? map, string itemIndent, int depth)
    {
        if (map is null)
        {
            text.Append($"{head}=null, ");
            return;
        }
        text.Append($"{head}(Dictionary,Count={map.Count})=[");
        foreach (var (key, value) in map)
        {
            if (IsFull(text)) break;
            text.Append($"{itemIndent}\t{key}=");
            // The key is checked like a field's name, so tokens in maps are masked too. A null
            // space starts the value on one line again.
            Print(text, Shown(key, value), null, depth + 1);
            text.Append(", ");
        }
        Close(text, "], ");
    }

    /// <summary>Whether the text has reached its limit; if so, appends dots.</summary>
    private static bool IsFull(StringBuilder text)
    {
        // The dots below are followed by a comma and a space, so that Close finds the ending it
        // expects.
        if (text.Length <= LongestText) return false;
        text.Append(More).Append(", ");
        return true;
    }

    /// <summary>Removes the last comma. Without a comma, it removes another character, which tools for old logs expect.</summary>
    private static void Close(StringBuilder text, string end) => text.Remove(text.Length - 2, 1).Append(end);

    private static void DescribeArray(StringBuilder text, string name, Type type, Array? array, int level, int depth)
    {
        var indent = new string('\t', level);
        text.Append($"{indent}{name} [{ElementName(type)}] ");
        if (array is null)
        {
            text.Append("null\r");
            return;
        }
        text.Append($"Length : {array.Length}\r{indent}[\r");
        var isPlain = IsGeneralType(type.GetElementType()!);
        var line = "";
        for (var i = 0; i < array.Length && text.Length <= LongestText; i++)
        {
            if (!isPlain)
            {
                text.Append($"{indent}\t{i}\t{Describe(array.GetValue(i), level + 2, false, false, depth + 1)};\r");
                continue;
            }
            line += Describe(array.GetValue(i), 0, false, false, depth) + ";";
            if (line.Length <= LongestElementLine) continue;
            text.Append($"{indent}\t{line}\r");
            line = "";
        }
        // Writes the elements left over since the last full line.
        if (line.Length > 0) text.Append($"{indent}\t{line}\r");
        text.Append($"{indent}]\r");
    }

    private static void DescribeMap(StringBuilder text, string name, Dictionary<string, object?>? map, string indent)
    {
        if (map is null)
        {
            text.Append($"{indent}{name} = null\r");
            return;
        }
        text.Append($"{indent}{name} = [Dictionary](Count = {map.Count})\r{indent}[\r");
        // Map values use the inline layout even here, and are masked by their key.
        foreach (var (key, value) in map) text.Append($"{indent}\t{key}={PrintProto(Shown(key, value))}\r");
        text.Append($"{indent}]\r");
    }

    /// <summary>
    /// Takes a wire object's listed fields, or the public instance fields of another class, whose
    /// properties don't appear. Values are read lazily, so a loop that stops at the limit doesn't
    /// read the rest.
    /// </summary>
    private static IEnumerable<(string Name, Type Type, object? Value)> FieldsOf(object obj) => obj is IWireObject wire
        ? wire.Class.Fields.Select(field => (field.Name, field.Type, Shown(field.Name, field.ValueIn(obj))))
        : obj.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance)
            .Select(field => (field.Name, field.FieldType, Shown(field.Name, field.GetValue(obj))));

    /// <summary>Hides login tokens, which must not be readable in a log.</summary>
    private static object? Shown(string name, object? value) =>
        value is string && name is "token" or "push_device_token" ? Masked : value;

    /// <summary>
    /// Tested for the types of fields only: the outermost object and the elements of arrays are
    /// written whatever their namespace.
    /// </summary>
    private static bool IsRecord(Type type) => type.FullName!.StartsWith("Client.", StringComparison.Ordinal);

    private static string ElementName(Type array)
    {
        // "System.Int32" gives "Int32"; a name without a dot is kept whole.
        var name = array.GetElementType()!.FullName!;
        return name[(name.LastIndexOf('.') + 1)..];
    }

    /// <summary>
    /// NumberText formats the fractions, so the log doesn't depend on the culture.
    /// </summary>
    private static string PlainText(object? value) => value is null ? "null" : string.Format(NumberText.Provider, "{0}", value);
}
