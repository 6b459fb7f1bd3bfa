/*
 * Gives the logger a debugging interface in which the break calls and isDebugBuild depend on an
 * attached debugger. Break goes through DebugBreak, while the drawing, assertion and recording
 * methods have empty bodies, so a false condition passes without effect.
 */
using System.Diagnostics;

/// <summary>Helpers for debugging; without a debugger they do nothing. Assertions never log.</summary>
public sealed partial class GameLogManager
{
    public bool developerConsoleVisible { get; set; }

    /// <summary>
    /// Asks at each call, so the answer changes when a debugger attaches or detaches during the
    /// run.
    /// </summary>
    public bool isDebugBuild => Debugger.IsAttached;

    public void Break() => DebugBreak();

    public void DebugBreak()
    {
        if (Debugger.IsAttached) Debugger.Break();
    }

    public void ClearDeveloperConsole() { }

    public void DrawLine(Vector3 start, Vector3 end, Color? color = null, float duration = 0, bool depthTest = true) { }

    public void DrawRay(Vector3 start, Vector3 dir, Color? color = null, float duration = 0, bool depthTest = true) { }

    public void Assert(bool condition, object? message = null) { }

    public void AssertFormat(bool condition, string format, params object?[] args) { }

    public void LogAssertion(object? message) { }

    public void LogAssertionFormat(string format, params object?[] args) { }

    public void RecordLog(string msg) { }

    public void RecordLog(string format, params object?[] args) { }
}
