/*
 * Writes a value and everything in it into one StringBuilder by recursion. SerializeValue chooses
 * the form by the runtime type, and the methods for lists and objects call it again for their
 * items. BeginItem and End put commas, line breaks and brackets around the items and share the
 * indent, which only shows in pretty output. The builder is never cleared, so each text needs its
 * own Serializer.
 */
using System.Collections;
using System.Globalization;
using System.Text;

namespace GameBase.UtilsExt;

/// <summary>Writes plain values as JSON in ASCII.</summary>
internal sealed class Serializer(bool pretty)
{
    private readonly StringBuilder builder = new();
    private int indent;

    public string Write(object? value)
    {
        SerializeValue(value);
        return builder.ToString();
    }

    private void SerializeValue(object? value)
    {
        switch (value)
        {
            case null:
                builder.Append("null");
                break;
            case string text:
                SerializeString(text);
                break;
            case bool flag:
                builder.Append(flag ? "true" : "false");
                break;
            // Must come before the general JsonList case, so that a list read in angle brackets is
            // written with them again.
            case JsonList { IsAngled: true } list:
                SerializeAngleList(list.Items);
                break;
            case JsonList list:
                SerializeArray(list.Items);
                break;
            // Items creates the object's dictionary if it wasn't read yet, which also makes its
            // Text null from then on.
            case JsonObject map:
                SerializeObject(map.Items);
                break;
            case IDictionary map:
                SerializeObject(map);
                break;
            case IList list:
                SerializeArray(list);
                break;
            case char unit:
                SerializeString(unit.ToString());
                break;
            case Vector2 v:
                SerializeVector(v.X, v.Y);
                break;
            case Vector3 v:
                SerializeVector(v.X, v.Y, v.Z);
                break;
            case Vector4 v:
                SerializeVector(v.X, v.Y, v.Z, v.W);
                break;
            case float number:
                builder.Append(ShortestExact(number));
                break;
            case double number:
                builder.Append(ShortestExact(number));
                break;
            // Goes through double, so digits beyond a double's precision are lost.
            case decimal number:
                builder.Append(ShortestExact((double)number));
                break;
            case sbyte or byte or short or ushort or int or uint or long or ulong:
                builder.Append(CultureInfo.InvariantCulture, $"{value}");
                break;
            default:
                // Other types become strings, for example an enum value its name.
                SerializeString(Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
                break;
        }
    }

    // Uses seven digits if they are exact, otherwise nine, so that values from other programs stay the same.
    private static string ShortestExact(float number)
    {
        // 0.1f is written as 0.1. 16777216f gives 1.677722E+07, which reads back as 16777220, so
        // nine digits are used: 16777216.
        var text = number.ToString("G7", CultureInfo.InvariantCulture);
        return !float.IsFinite(number) || float.Parse(text, CultureInfo.InvariantCulture) == number
            ? text
            : number.ToString("G9", CultureInfo.InvariantCulture);
    }

    private static string ShortestExact(double number)
    {
        // The same test with 15 and 17 digits: the sum 0.1 + 0.2 would become 0.3, which is
        // another double, so 0.30000000000000004 is written.
        var text = number.ToString("G15", CultureInfo.InvariantCulture);
        return !double.IsFinite(number) || double.Parse(text, CultureInfo.InvariantCulture) == number
            ? text
            : number.ToString("G17", CultureInfo.InvariantCulture);
    }

    private void SerializeVector(params ReadOnlySpan<float> components)
    {
        // Holds what precedes the next component: the bracket for the first, then a comma, which
        // also gets a space. Vectors stay on one line even in pretty output.
        var separator = '[';
        foreach (var component in components)
        {
            builder.Append(separator).Append(separator == ',' ? " " : "").Append(NumberText.Of(component, "f4"));
            separator = ',';
        }
        builder.Append(']');
    }

    /// <summary>
    /// Adds no line breaks of its own, but an object or square list inside still breaks lines in
    /// pretty output.
    /// </summary>
    private void SerializeAngleList(List<object?> list)
    {
        builder.Append('<');
        for (var i = 0; i < list.Count; i++)
        {
            if (i > 0) builder.Append(',');
            SerializeValue(list[i]);
        }
        builder.Append('>');
    }

    private void SerializeArray(IList list)
    {
        builder.Append('[');
        for (var i = 0; i < list.Count; i++)
        {
            BeginItem(isFirst: i == 0);
            SerializeValue(list[i]);
        }
        End(']', isEmpty: list.Count == 0);
    }

    private void SerializeObject(IDictionary map)
    {
        builder.Append('{');
        var isFirst = true;
        // The parameter has to be the non-generic IDictionary, whose enumerator yields
        // DictionaryEntry; a generic dictionary's own enumerator yields KeyValuePair.
        foreach (DictionaryEntry item in map)
        {
            BeginItem(isFirst);
            SerializeString(Convert.ToString(item.Key, CultureInfo.InvariantCulture) ?? "");
            builder.Append(':');
            SerializeValue(item.Value);
            isFirst = false;
        }
        // Still true only if the loop had no items.
        End('}', isEmpty: isFirst);
    }

    /// <summary>
    /// The first item raises the indent, and End lowers it again unless the list or object is
    /// empty. Both must agree on that, or all later lines shift. Pretty output of [1,[2]] has the 1
    /// after one tab, the 2 after two, and the last bracket without any; an empty list stays [].
    /// </summary>
    private void BeginItem(bool isFirst)
    {
        if (isFirst) indent++;
        else builder.Append(',');
        BreakLine();
    }

    private void End(char bracket, bool isEmpty)
    {
        if (!isEmpty)
        {
            indent--;
            BreakLine();
        }
        builder.Append(bracket);
    }

    private void BreakLine()
    {
        if (pretty) builder.Append('\n').Append('\t', indent);
    }

    private void SerializeString(string text)
    {
        builder.Append('"');
        foreach (var unit in text)
        {
            switch (unit)
            {
                case '"' or '\\':
                    builder.Append('\\').Append(unit);
                    break;
                case '\b':
                    builder.Append("\\b");
                    break;
                case '\f':
                    builder.Append("\\f");
                    break;
                case '\n':
                    builder.Append("\\n");
                    break;
                case '\r':
                    builder.Append("\\r");
                    break;
                case '\t':
                    builder.Append("\\t");
                    break;
                case >= ' ' and <= '~':
                    builder.Append(unit);
                    break;
                default:
                    builder.Append(CultureInfo.InvariantCulture, $"\\u{(int)unit:x4}");
                    break;
            }
        }
        builder.Append('"');
    }
}
