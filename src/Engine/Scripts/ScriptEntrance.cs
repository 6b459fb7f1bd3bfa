using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Calls the core from scripts. An error must not be raised while managed code is on the native stack, so a few bytes of machine
/// code call the core and raise the error after it has returned. Where there is no such code for the processor, the script side
/// raises it, which is slower.
/// </summary>
internal static unsafe class ScriptEntrance
{
    private const int CorePlace = 6;
    private const int ErrorPlace = 28;

    /// <summary>
    /// push rbx; mov rbx, rdi; mov rax, (the core); call rax; test eax, eax; js error; pop rbx; ret;
    /// error: mov rdi, rbx; pop rbx; mov rax, (lua_error); jmp rax
    /// </summary>
    private static readonly byte[] Code =
    [
        0x53, 0x48, 0x89, 0xFB, 0x48, 0xB8, 0, 0, 0, 0, 0, 0, 0, 0, 0xFF, 0xD0, 0x85, 0xC0, 0x78, 0x02, 0x5B, 0xC3,
        0x48, 0x89, 0xDF, 0x5B, 0x48, 0xB8, 0, 0, 0, 0, 0, 0, 0, 0, 0xFF, 0xE0,
    ];

    public static bool RaisesInScript { get; set; } = RuntimeInformation.ProcessArchitecture != Architecture.X64;

    /// <param name="core">Returns a negative number for an error, whose text is on the stack.</param>
    public static nint Make(delegate* unmanaged[Cdecl]<nint, int> core)
    {
        LuaLibrary.Load();
        var code = Code.ToArray();
        MemoryMarshal.Write(code.AsSpan(CorePlace), (nint)core);
        MemoryMarshal.Write(code.AsSpan(ErrorPlace), LuaLibrary.Export("lua_error"));
        return LuaLibrary.MakeCode(code);
    }
}
