using System.Text;

namespace GameBase.UtilsExt;

/// <summary>A cursor over a text that reads rows of separated cells.</summary>
public sealed class CTextParser(string text)
{
    private readonly string m_text = text;
    private int m_index;

    public int Index
    {
        get => m_index;
        set => m_index = value;
    }

    /// <summary>The character at the cursor, 0 at the end.</summary>
    public char C => IsEnd ? '\0' : m_text[m_index];

    public bool IsEnd => m_index >= m_text.Length;

    /// <summary>Whether the cursor still stands on a character afterwards.</summary>
    public bool Next()
    {
        if (IsEnd) return false;
        m_index++;
        return !IsEnd;
    }

    public char ReadChar()
    {
        var read = C;
        Next();
        return read;
    }

    public string SubStr(int start) => m_text[start..m_index];

    /// <summary>Stops before one of the characters, before a character 0 and at the end.</summary>
    public string ReadUntil(params ReadOnlySpan<char> chars)
    {
        var start = m_index;
        while (C != '\0' && !chars.Contains(C)) m_index++;
        return SubStr(start);
    }

    public string ReadLine()
    {
        var line = ReadUntil('\r', '\n');
        if (C == '\r') Next();
        else if (C != '\n') return line;
        if (C == '\n') Next();
        return line;
    }

    /// <summary>
    /// The cells of one row, or null for a malformed one. Cells in double quotes hold anything, a quote being doubled; a
    /// text that ends on a closing quote is malformed.
    /// </summary>
    public List<string>? ReadTabRows(char split)
    {
        var cells = new List<string>();
        while (true)
        {
            if (C == '"')
            {
                if (ReadQuoted() is not { } cell) return null;
                cells.Add(cell);
                ReadUntil(split, '\r', '\n');
            }
            else
            {
                cells.Add(ReadUntil(split, '\r', '\n'));
            }
            if (C != split || IsEnd) break;
            Next();
        }
        return ReadLine().Length == 0 ? cells : null;
    }

    public override string ToString() => IsEnd ? "" : m_text[m_index..];

    private string? ReadQuoted()
    {
        var cell = new StringBuilder();
        while (true)
        {
            Next();
            cell.Append(ReadUntil('"'));
            if (!Next()) return null;
            if (C != '"') return cell.ToString();
            cell.Append('"');
        }
    }
}
