/*
 * Turns a text into a flat array of value positions in one recursive pass. Parse asks NextToken
 * what comes next, and ParseByToken picks the method that moves next past the value and appends
 * its entry with Add. A list or object appends its own entry first, then its descendants, and
 * completes that entry when it closes; in an object, each key comes right before its value. The
 * array is rented, so Parse copies the used part into the ParsedText before it gives the array
 * back.
 */
using System.Buffers;

namespace GameBase.UtilsExt;

/// <summary>
/// Reads a JSON text once and stores the position of each value. A fault doesn't stop it: the value that contains it becomes
/// null. Besides JSON, it accepts lists in angle brackets, and missing or additional commas.
/// </summary>
internal ref struct Parser
{
    /// <summary>Deeper texts are rejected, since recursion would overflow the stack.</summary>
    public const int DeepestNesting = 512;

    private const string WORD_BREAK = "{}[]<>(),:\"";

    private readonly ReadOnlySpan<char> text;
    /// <summary>
    /// Rented, so it is longer than needed and may hold old entries; only those before count are
    /// valid.
    /// </summary>
    private ParsedValue[] values;
    private int count;
    private int next;
    private int depth;

    private Parser(ReadOnlySpan<char> text)
    {
        this.text = text;
        // A first guess of one value per six characters; Grow doubles the array for denser texts.
        values = ArrayPool<ParsedValue>.Shared.Rent(text.Length / 6 + 16);
    }

    public static ParsedText Parse(string text)
    {
        // A ParsedValue has 28 bits for a length, so one above 268,435,455 would spill into the
        // bits of the kind.
        if (text.Length > ParsedValue.LargestExtent) throw new FormatException("The JSON text is too long.");
        var parser = new Parser(text);
        try
        {
            // Only the first value is read; text after it is ignored.
            parser.ParseByToken(parser.NextToken());
            return new ParsedText(text, parser.values.AsSpan(0, parser.count).ToArray());
        }
        finally
        {
            // Reads the field again, because Grow may have replaced the array rented at the start.
            ArrayPool<ParsedValue>.Shared.Return(parser.values);
        }
    }

    /// <summary>Reads closing characters, commas and words; the first character of a value isn't skipped.</summary>
    private TOKEN NextToken()
    {
        while (next < text.Length && char.IsWhiteSpace(text[next])) next++;
        if (next >= text.Length) return TOKEN.NONE;
        switch (text[next])
        {
            case ',':
                next++;
                return TOKEN.COMMA;
            case ']':
                next++;
                return TOKEN.SQUARED_CLOSE;
            case '}':
                next++;
                return TOKEN.CURLY_CLOSE;
            case '>':
                next++;
                return TOKEN.ARRAY_CLOSE;
            case '{':
                return TOKEN.CURLY_OPEN;
            case '[':
                return TOKEN.SQUARED_OPEN;
            case '<':
                return TOKEN.ARRAY_OPEN;
            case ':':
                return TOKEN.COLON;
            case '"':
                return TOKEN.STRING;
            case '-' or >= '0' and <= '9':
                return TOKEN.NUMBER;
        }
        // Only words and parentheses get here. An unknown word is skipped, but at a parenthesis
        // the word is empty and next stays, so the enclosing lists and objects meet it too and
        // become null one after the other.
        var start = next;
        while (next < text.Length && !EndsWord(text[next])) next++;
        return text[start..next] switch
        {
            "true" => TOKEN.TRUE,
            "false" => TOKEN.FALSE,
            "null" => TOKEN.NULL,
            _ => TOKEN.NONE,
        };
    }

    private void ParseByToken(TOKEN token)
    {
        switch (token)
        {
            case TOKEN.STRING:
                ParseString();
                break;
            case TOKEN.NUMBER:
                ParseNumber();
                break;
            case TOKEN.CURLY_OPEN:
                ParseObject();
                break;
            case TOKEN.SQUARED_OPEN:
                ParseArray(ParsedKind.List, TOKEN.SQUARED_CLOSE);
                break;
            case TOKEN.ARRAY_OPEN:
                ParseArray(ParsedKind.AngleList, TOKEN.ARRAY_CLOSE);
                break;
            default:
                // Tokens that start no value, such as a comma or a foreign closing bracket, count
                // as null: in {"a":,"b":1} the value of "a" is null.
                Add(token switch
                {
                    TOKEN.TRUE => ParsedKind.True,
                    TOKEN.FALSE => ParsedKind.False,
                    _ => ParsedKind.Null,
                });
                break;
        }
    }

    private void ParseNumber()
    {
        var word = text[next..];
        var kind = ParsedKind.Integer;
        var length = 0;
        for (; length < word.Length; length++)
        {
            var unit = word[length];
            if (unit is >= '0' and <= '9') continue;
            if (EndsWord(unit)) break;
            // A point outranks an exponent: 1e5 is an Exponent, but 1.5e3 a Fraction. Other
            // characters are kept without a check, so 1-2 stays an Integer, which ParsedText later
            // reads as 0.
            if (unit == '.') kind = ParsedKind.Fraction;
            else if (unit is 'e' or 'E' && kind == ParsedKind.Integer) kind = ParsedKind.Exponent;
        }
        Add(kind, next, length);
        next += length;
    }

    private void ParseString()
    {
        // Skip the opening character, whatever it is, since keys may lack their quote.
        if (next < text.Length) next++;
        var start = next;
        var kind = ParsedKind.String;
        while (true)
        {
            next += PlainLength(text[next..]);
            if (next == text.Length || text[next] == '"') break;
            kind = ParsedKind.EscapedString;
            CheckCodeUnit(text[(next + 1)..]);
            // Skips the backslash with the character after it, so that an escaped quote doesn't
            // end the string: "a\"b" is stored with start 1 and length 4. The limit is for a
            // backslash at the text's end.
            next = Math.Min(next + 2, text.Length);
        }
        Add(kind, start, next - start);
        if (next < text.Length) next++;
    }

    /// <summary>
    /// The length up to a quote or backslash. Most strings are short, so vectorised search is only used after some characters.
    /// </summary>
    private static int PlainLength(ReadOnlySpan<char> rest)
    {
        var near = Math.Min(rest.Length, 16);
        for (var i = 0; i < near; i++)
        {
            if (rest[i] is '"' or '\\') return i;
        }
        var far = rest[near..].IndexOfAny('"', '\\');
        return far < 0 ? rest.Length : near + far;
    }

    private static void CheckCodeUnit(ReadOnlySpan<char> escape)
    {
        if (escape.Length < 5 || escape[0] != 'u') return;
        foreach (var digit in escape[1..5])
        {
            if (!char.IsAsciiHexDigit(digit)) throw new FormatException($"\"\\{escape[..5]}\" is no character.");
        }
    }

    private void ParseObject()
    {
        var self = Open();
        for (var items = 0; ; items++)
        {
            var token = NextToken();
            while (token == TOKEN.COMMA) token = NextToken();
            if (token is TOKEN.CURLY_CLOSE or TOKEN.NONE)
            {
                // NONE means an unknown word or the end of the text before the closing bracket, so
                // the object is incomplete.
                Close(self, token == TOKEN.NONE ? ParsedKind.Null : ParsedKind.Object, items);
                return;
            }
            ParseString();
            if (NextToken() != TOKEN.COLON)
            {
                Close(self, ParsedKind.Null);
                return;
            }
            // NextToken leaves the colon in place, so it is skipped here.
            next++;
            ParseByToken(NextToken());
        }
    }

    private void ParseArray(ParsedKind kind, TOKEN end)
    {
        var self = Open();
        for (var items = 0; ; items++)
        {
            var token = NextToken();
            while (token == TOKEN.COMMA) token = NextToken();
            // A colon is invalid here and ends the list, like an unknown word.
            if (token == end || token is TOKEN.NONE or TOKEN.COLON)
            {
                Close(self, token == end ? kind : ParsedKind.Null, items);
                return;
            }
            // Each token that gets here moves next forward, either in NextToken or in the method
            // for its value. A colon would not, and the loop would never end.
            ParseByToken(token);
        }
    }

    /// <summary>
    /// Appends a placeholder that Close overwrites, since the number of items and the end are only
    /// known then. Returns its index, which stays valid when Grow replaces the array.
    /// </summary>
    private int Open()
    {
        if (++depth > DeepestNesting) throw new FormatException($"The JSON text nests deeper than {DeepestNesting} levels.");
        next++;
        Add(ParsedKind.Null);
        return count - 1;
    }

    /// <summary>
    /// Completes the entry made by Open. In [1,{"a":2}] the object is value 2 with one item and end
    /// 5, after its key 3 and number 4; the list is value 0 with two items and the same end. For
    /// null, the descendants are dropped, so that the next value follows directly. Parsing goes on
    /// where the fault was: [1,[2,x,3],4] becomes [1,null,3].
    /// </summary>
    private void Close(int self, ParsedKind kind, int items = 0)
    {
        depth--;
        if (kind == ParsedKind.Null) count = self + 1;
        values[self] = new ParsedValue(kind, items, count);
    }

    private void Add(ParsedKind kind, int start = 0, int length = 0)
    {
        if (count == values.Length) Grow();
        values[count++] = new ParsedValue(kind, start, length);
    }

    private void Grow()
    {
        var larger = ArrayPool<ParsedValue>.Shared.Rent(values.Length * 2);
        values.CopyTo(larger, 0);
        ArrayPool<ParsedValue>.Shared.Return(values);
        values = larger;
    }

    private static bool EndsWord(char unit) => unit == ',' || WORD_BREAK.Contains(unit) || char.IsWhiteSpace(unit);
}
