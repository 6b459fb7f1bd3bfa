/// <summary>The game's main camera.</summary>
public sealed class CameraManager : Singleton<CameraManager>
{
    /// <summary>Null before `OnInitialize`.</summary>
    public Camera? mainCamera { get; private set; }

    public SceneObject? mainCameraSceneObject => mainCamera?.Object;

    /// <summary>Creates the main camera, which exists as long as the process.</summary>
    public void OnInitialize()
    {
        var holder = new SceneObject(GameTag.MainCamera) { SurvivesSceneChange = true, Tag = GameTag.MainCamera };
        mainCamera = holder.Add<Camera>();
        mainCamera.ClearColor = new Color(0, 0, 0);
        RestoreCullingMask();
        holder.Add<CameraSmoothManager>();
    }

    public void RestoreCullingMask() => ShowLayers(GameLayer.Player, GameLayer.Role);

    /// <summary>Hides the player's own role and all other players.</summary>
    public void HideRoleAndPlayerCullingMask() => ShowLayers();

    private void ShowLayers(params string[] people) => mainCamera!.LayerMask = (uint)GameLayer.GetLayerMask([
        GameLayer.Default, GameLayer.Scene, GameLayer.IgnoreAirWall, GameLayer.IgnoreNPC, GameLayer.TriggerForNPC,
        GameLayer.TriggerForRole, GameLayer.NPC, GameLayer.Bullet, GameLayer.Effect, .. people]);
}
