using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Loads LuaJIT into the process. Call it early, while memory for its compiled code is certainly available.</summary>
public static unsafe partial class LuaLibrary
{
    private const string FileName = "libluajit-5.1.so.2";
    private const int NowAndGlobal = 0x102;
    private const int ReadAndWrite = 3;
    private const int ReadAndRun = 5;
    private const int PrivateMemory = 0x22;
    private const int WithoutBacking = 0x4000;
    private const int ExactPlace = 0x100000;
    private const nint Gigabyte = 1 << 30;
    private const nint WidestRoom = 768 << 20;
    private const nint NarrowestRoom = 64 << 20;

    private static nint library;
    private static (nint Place, nint Size) room;

    public static void Load()
    {
        if (library != 0) return;
        var held = KeepRoomFree();
        // Loaded globally, since its own modules need its symbols.
        library = OpenLibrary(FileName, NowAndGlobal);
        room = (Map(0, WidestRoom, 0, PrivateMemory | WithoutBacking, -1, 0), WidestRoom);
        foreach (var (place, size) in held) Unmap(place, size);
        if (library == 0) throw new DllNotFoundException($"The game scripts need {FileName}.");
        NativeLibrary.SetDllImportResolver(
            typeof(LuaLibrary).Assembly, static (name, _, _) => name == LuaApi.Library ? library : 0);
    }

    internal static nint Export(string name) => NativeLibrary.GetExport(library, name);

    /// <summary>
    /// Frees the reserved addresses near the library just before a script state claims its part of them. They are reserved
    /// because the scripts may start much later.
    /// </summary>
    internal static void OpenRoom()
    {
        if (room.Size > 0) Unmap(room.Place, room.Size);
        room.Size = 0;
    }

    /// <summary>Reserves the free addresses again for the next state.</summary>
    internal static void CloseRoom()
    {
        for (var size = WidestRoom; size >= NarrowestRoom && room.Size == 0; size /= 2)
            if (Map(room.Place, size, 0, PrivateMemory | WithoutBacking | ExactPlace, -1, 0) == room.Place) room.Size = size;
    }

    /// <summary>Copies machine code to executable memory.</summary>
    internal static nint MakeCode(ReadOnlySpan<byte> code)
    {
        var place = Map(0, Environment.SystemPageSize, ReadAndWrite, PrivateMemory, -1, 0);
        code.CopyTo(new Span<byte>((void*)place, code.Length));
        return Protect(place, Environment.SystemPageSize, ReadAndRun) == 0 ? place : 0;
    }

    /// <summary>
    /// LuaJIT's compiled code must be near the library, where .NET often reserves addresses. So the gaps below are filled until
    /// the next one is a gigabyte wide, and the library is loaded above it.
    /// </summary>
    private static List<(nint Place, nint Size)> KeepRoomFree()
    {
        var held = new List<(nint, nint)>();
        foreach (var size in (ReadOnlySpan<nint>)[64 << 20, 4 << 20, 1 << 19])
        {
            for (var i = 0; i < 4096; i++)
            {
                var place = Map(0, size, 0, PrivateMemory | WithoutBacking, -1, 0);
                var below = Map(place - Gigabyte, Gigabyte, 0, PrivateMemory | WithoutBacking | ExactPlace, -1, 0);
                if (below != -1) Unmap(below, Gigabyte);
                if (below == place - Gigabyte)
                {
                    Unmap(place, size);
                    break;
                }
                held.Add((place, size));
            }
        }
        return held;
    }

    [LibraryImport("libc", EntryPoint = "mmap")]
    private static partial nint Map(nint place, nint size, int access, int kind, int file, nint offset);

    [LibraryImport("libc", EntryPoint = "munmap")]
    private static partial int Unmap(nint place, nint size);

    [LibraryImport("libc", EntryPoint = "mprotect")]
    private static partial int Protect(nint place, nint size, int access);

    [LibraryImport("libc", EntryPoint = "dlopen", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint OpenLibrary(string name, int mode);
}
