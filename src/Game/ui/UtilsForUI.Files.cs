using System.Text;

namespace com.game.uiBase;

/// <summary>Reads and writes text files. Errors are logged, so that scripts go on.</summary>
public static partial class UtilsForUI
{
    /// <summary>Writes the file in UTF-8, replacing an existing one.</summary>
    public static void WriteText2(string path, string content, bool withBom)
    {
        try
        {
            SafeFile.Write(path, Encoding.UTF8.GetBytes(withBom ? '\uFEFF' + content : content));
        }
        catch (Exception exception)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"\"{path}\" was not written: {exception.Message}");
        }
    }

    /// <summary>Empty if the file can't be read. A byte-order mark is skipped, whatever `withBom` says.</summary>
    public static string ReadText2(string path, bool withBom)
    {
        try
        {
            var text = File.ReadAllText(path, Encoding.UTF8);
            GameLogManager.Instance.Log(GameLogDefine.Default, text);
            return text;
        }
        catch (Exception)
        {
            return "";
        }
    }
}
