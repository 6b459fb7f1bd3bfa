namespace GameUpdate;

/// <summary>Ends the start-up: the root of the game comes into being in its first frame.</summary>
public sealed class DllLoader : Component
{
    protected override void OnStart()
    {
        try
        {
            new SceneObject(nameof(DriveWithLua)).Add<DriveWithLua>();
        }
        catch
        {
            UpdateWorkPanel2.OpenForDamage();
            throw;
        }
    }
}
