using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// An error must not be raised while managed code stands on the native stack. A few bytes of machine code call the core and raise the
/// error once that has returned; where there are none for the processor, the script side does, which is slower.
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

    /// <param name="core">Gives a negative number for an error whose text lies on the stack.</param>
    public static nint Make(delegate* unmanaged[Cdecl]<nint, int> core)
    {
        LuaLibrary.Load();
        var code = Code.ToArray();
        MemoryMarshal.Write(code.AsSpan(CorePlace), (nint)core);
        MemoryMarshal.Write(code.AsSpan(ErrorPlace), LuaLibrary.Export("lua_error"));
        return LuaLibrary.MakeCode(code);
    }
}
