using System.Buffers.Binary;
using System.Reflection;

namespace GameBase.UtilsExt;

public static partial class Util
{
    /// <summary>-1 at the end of the stream.</summary>
    public static int ReadByte(Stream stream) => stream.ReadByte();

    /// <summary>The higher byte first.</summary>
    public static short ReadInt16(Stream stream) => (short)(stream.ReadByte() * 256 + stream.ReadByte());

    /// <summary>The highest byte first; bytes missing at the end count as 0.</summary>
    public static int ReadInt32(Stream stream)
    {
        Span<byte> bytes = stackalloc byte[4];
        bytes.Clear();
        stream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
        return BinaryPrimitives.ReadInt32BigEndian(bytes);
    }

    /// <summary>A copy of the array: mode 0 appends the value, other modes remove the last element.</summary>
    public static Array ArrayResize(Array array, int mode, object? value)
    {
        var length = mode == 0 ? array.Length + 1 : Math.Max(array.Length - 1, 0);
        var resized = Array.CreateInstance(array.GetType().GetElementType()!, length);
        Array.Copy(array, resized, Math.Min(array.Length, length));
        if (mode == 0) resized.SetValue(value, length - 1);
        return resized;
    }

    /// <summary>The address of files in a phone's installation package.</summary>
    public static string GetStreamingAssetsPath() => $"jar:file://{AppFolders.Package}!/assets/";

    /// <summary>The folders directly inside a folder.</summary>
    public static string[] GetSubPath(string folder) => Directory.GetDirectories(Path.GetFullPath(folder));

    /// <summary>The files directly inside a folder.</summary>
    public static string[] GetSubFilePath(string folder) => Directory.GetFiles(Path.GetFullPath(folder));

    /// <summary>
    /// Creates an object with the public fields and properties of the type. References are copied, not their objects.
    /// </summary>
    [NotForScripts]
    public static T Copy<T>(T origin, Type type) where T : class, new()
    {
        var copy = new T();
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance))
            if (!field.IsInitOnly) field.SetValue(copy, field.GetValue(origin));
        foreach (var property in type.GetProperties(BindingFlags.Public | BindingFlags.Instance))
        {
            if (property.GetMethod is null || property.SetMethod is not { IsPublic: true }) continue;
            if (property.GetIndexParameters().Length == 0) property.SetValue(copy, property.GetValue(origin));
        }
        return copy;
    }
}
