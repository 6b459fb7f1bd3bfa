using Engine;

/// <summary>Helpers for the scripts: templates and assets by name, texts, entities, and the ways out of the game.</summary>
[ForScripts]
public static class LuaExtendLib
{
    /// <summary>Leaves the game after asking the player, or as the channel wants it.</summary>
    public static void ExitApp() => throw new NotImplementedException();
}
