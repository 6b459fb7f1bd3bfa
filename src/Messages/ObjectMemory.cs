using System.Runtime.CompilerServices;

namespace Client;

/// <summary>Accesses fields by their offset in an object's memory, which is the same for all objects of a class.</summary>
internal static class ObjectMemory
{
    public static ref T At<T>(object owner, nint offset) =>
        ref Unsafe.As<byte, T>(ref Unsafe.AddByteOffset(ref FirstByte(owner), offset));

    public static nint OffsetOf<T>(object owner, ref T field) =>
        Unsafe.ByteOffset(ref FirstByte(owner), ref Unsafe.As<T, byte>(ref field));

    private static ref byte FirstByte(object owner) => ref Unsafe.As<AnyObject>(owner).First;

    private sealed class AnyObject
    {
        public byte First;
    }
}
