/// <summary>
/// A red frame at the edges of the screen: a flash when the hero is hit, a lasting one while the hero's HP are low.
/// </summary>
public sealed class CameraMonoDanger : Component
{
    private const float WIDTH_ATTACK = 0.009f, HEIGHT_ATTACK = 0.016f;
    private const float WIDTH_DANGER = 0.083f, HEIGHT_DANGER = 0.146f;

    private readonly DrawCommands overlay = new();
    private readonly Mesh _MeshAttack = MakeFrame(WIDTH_ATTACK, HEIGHT_ATTACK);
    private readonly Mesh _MeshDanger = MakeFrame(WIDTH_DANGER, HEIGHT_DANGER);
    private Material? _Material;
    private Mode _Mode;
    private float time;
    private float _Tick;

    private enum Mode
    {
        None,
        Danger,
        Attack,
    }

    /// <summary>Flashes once and fades out.</summary>
    public void SetCameraAttack(float time) => Begin(Mode.Attack, time);

    public void EndAttack()
    {
        if (_Mode == Mode.Attack) Dispose();
    }

    /// <summary>Shows the frame until it is switched off.</summary>
    public void SetCameraDanger(float time) => Begin(Mode.Danger, time);

    /// <summary>Switches the lasting frame. A running flash still fades out.</summary>
    public void SwithCameraDanger(bool enabled)
    {
        if (enabled)
        {
            Show(_MeshDanger);
            SetCameraDanger(1);
        }
        else if (_Mode == Mode.Danger)
        {
            Dispose();
        }
    }

    public void Dispose()
    {
        Enabled = false;
        time = _Tick = 0;
        _Mode = Mode.None;
        _Material?.Destroy();
        _Material = null;
        ViewTree.UICamera.IfExists()?.RemoveCommands(DrawStage.AfterEverything);
    }

    protected override void OnStep()
    {
        if (time > 0 && _Mode != Mode.Danger)
        {
            _Tick -= CTimerManager.Instance.deltaTime;
            if (_Tick <= 0) Dispose();
        }
        _Material?.Set("_Intensity", _Tick / time);
    }

    private void Begin(Mode mode, float seconds)
    {
        if (!(seconds > 0)) return;
        _Mode = mode;
        Enabled = true;
        time = _Tick = seconds;
        if (_Material is null)
        {
            _Material = new Material(ShaderManager.Instance.Find("Hidden/Custom/CameraDanger"));
            Show(mode == Mode.Attack ? _MeshAttack : _MeshDanger);
        }
        var shaders = ShaderManager.Instance;
        _Material.Set("_BlendTex", mode == Mode.Attack ? shaders.Global_Attack_Map : shaders.Global_Danger_Map);
    }

    private void Show(Mesh frame)
    {
        if (ViewTree.UICamera.IfExists() is not { } camera) return;
        camera.RemoveCommands(DrawStage.AfterEverything);
        if (_Material is null) return;
        overlay.Clear();
        overlay.DrawMesh(frame, _Material, Matrix4x4.Identity);
        camera.Add(DrawStage.AfterEverything, overlay);
    }

    /// <summary>
    /// Four bands that fade inwards. The corners are fractions of the screen, which the shader scales, so the frame fits a window
    /// of any size.
    /// </summary>
    private static Mesh MakeFrame(float width, float height)
    {
        Vector2[] corners =
        [
            new(0, 1), new(1, 1), new(1, 0), new(0, 0),
            new(width, 1 - height), new(1 - width, 1 - height), new(1 - width, height), new(width, height),
        ];
        var (full, clear) = (Color.White.ToBytes(), new Color(1, 1, 1, 0).ToBytes());
        return new Mesh
        {
            Name = "Edges",
            Positions = Array.ConvertAll(corners, static corner => new Vector3(corner, 0)),
            Uvs = corners,
            Colors = [full, full, full, full, clear, clear, clear, clear],
            Indices = [0, 1, 4, 4, 1, 5, 5, 1, 6, 6, 1, 2, 7, 6, 2, 3, 7, 2, 0, 4, 3, 3, 4, 7],
        };
    }
}
