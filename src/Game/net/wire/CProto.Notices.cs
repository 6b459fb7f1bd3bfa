using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Client;

/// <summary>Notices: the server names a text and its arguments, which the player is shown at once.</summary>
public sealed partial class CProto
{
    private const byte TextArgument = 1;
    private const byte NumberArgument = 3;

    /// <summary>Finds the text of an id; empty if there is none.</summary>
    public static Func<int, string> LanguageText { get; set; } = static id => Lang.Instance.GetMessage(id);

    private readonly List<object?> _arguments = [];

    private p_msg DecodePmsg(ByteStream stream, int size)
    {
        var end = stream.Position + size;
        var id = SerializeHelper.ReadInt32(stream);
        _arguments.Clear();
        while (stream.Position < end && stream.Remaining > 0)
        {
            switch (SerializeHelper.ReadInt8(stream))
            {
                case NumberArgument:
                    _arguments.Add(SerializeHelper.ReadInt32(stream).ToString(CultureInfo.InvariantCulture));
                    break;
                case TextArgument:
                    _arguments.Add(DecodeText(stream, Math.Max((short)0, SerializeHelper.ReadInt16(stream))));
                    break;
            }
        }

        var text = LanguageText(id);
        if (text.Length > 0)
        {
            text = Fill(text, _arguments);
            CoreDispatcher.DispatchToLua(CoreEvent.LUA_SHOW_QUICK_TIPS, text);
        }

        return new p_msg { id = id, msg = text };
    }

    /// <summary>Replaces the text's placeholders by the arguments; missing arguments are empty.</summary>
    private static string Fill(string text, List<object?> arguments)
    {
        try
        {
            var format = CompositeFormat.Parse(text);
            while (arguments.Count < format.MinimumArgumentCount) arguments.Add("");
            return string.Format(CultureInfo.InvariantCulture, format, CollectionsMarshal.AsSpan(arguments));
        }
        catch (FormatException)
        {
            // A fault in the language table must not cost the message that contains the notice.
            return text;
        }
    }
}
