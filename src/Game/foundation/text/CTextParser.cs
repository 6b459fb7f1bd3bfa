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

    /// <summary>The character at the cursor; 0 at the end.</summary>
    public char C => IsEnd ? '\0' : m_text[m_index];

    public bool IsEnd => m_index >= m_text.Length;

    /// <summary>Moves the cursor; false at the end of the text.</summary>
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

    /// <summary>Reads up to one of the characters, a character 0 or the end.</summary>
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
    /// Reads the cells of a row; null for an invalid one. Cells in double quotes can contain anything, with quotes doubled. A
    /// text that ends with a closing quote is invalid.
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
