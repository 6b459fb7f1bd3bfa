namespace GameUpdate;

/// <summary>The last step of the start-up: creates the game's root object in its first frame.</summary>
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
