using System.Globalization;
using System.Text;
using GameEvent;

namespace Client;

/// <summary>Notices: the server names a text and its arguments, and the player reads it at once.</summary>
public sealed partial class CProto
{
    private const byte TextArgument = 1;
    private const byte NumberArgument = 3;

    /// <summary>The language table: a text for its id, or an empty one. The script host fills it in.</summary>
    public static Func<int, string> LanguageText { get; set; } = static _ => "";

    private static p_msg DecodePmsg(ByteStream stream, int size)
    {
        var end = stream.Position + size;
        var id = SerializeHelper.ReadInt32(stream);
        var arguments = new List<object?>();
        while (stream.Position < end && stream.Remaining > 0)
        {
            switch (SerializeHelper.ReadInt8(stream))
            {
                case NumberArgument:
                    arguments.Add(SerializeHelper.ReadInt32(stream).ToString(CultureInfo.InvariantCulture));
                    break;
                case TextArgument:
                    arguments.Add(DecodeText(stream, Math.Max((short)0, SerializeHelper.ReadInt16(stream))));
                    break;
            }
        }

        var text = LanguageText(id);
        if (text.Length > 0)
        {
            text = Fill(text, arguments);
            CoreDispatcher.DispatchToLua(CoreEvent.LUA_SHOW_QUICK_TIPS, text);
        }

        return new p_msg { id = id, msg = text };
    }

    /// <summary>Puts the arguments into the text's places. One that the server left out is empty.</summary>
    private static string Fill(string text, List<object?> arguments)
    {
        var format = CompositeFormat.Parse(text);
        while (arguments.Count < format.MinimumArgumentCount) arguments.Add("");
        return string.Format(CultureInfo.InvariantCulture, format, arguments.ToArray());
    }
}
