using System.Text;

namespace com.game.uiBase;

/// <summary>Whole text files. Scripts go on without one that fails.</summary>
public static partial class UtilsForUI
{
    /// <summary>Replaces the file, in UTF-8.</summary>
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

    /// <summary>Empty when the file cannot be read. A byte-order mark is skipped whether one is expected or not.</summary>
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
