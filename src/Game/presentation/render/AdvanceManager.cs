/// <summary>Whether the scene has surfaces of the highest quality, and the sky that they reflect.</summary>
public sealed class AdvanceManager : Singleton<AdvanceManager>
{
    private Texture? _SkyboxTex;

    public bool AdvanceEnable { get; set; } = true;

    public bool AdvanceOpen { get; set; }

    /// <summary>Shaders see only a sky that is set here, not the scene's own.</summary>
    public Texture? AdvanceSkyboxTex
    {
        get => _SkyboxTex;
        set
        {
            if (value is null || _SkyboxTex == value) return;
            _SkyboxTex = value;
            ShaderGlobals.Set(ShaderManager.Instance.SHADER_ID_ADVANCE_SKYBOX_TEX, value);
        }
    }

    public void SetStart(SceneProxy? proxy)
    {
        if (proxy is not null) (AdvanceOpen, _SkyboxTex) = (proxy._AdvanceOpen, proxy._AdvanceSkyboxTex);
    }

    public void SetStop() => AdvanceOpen = false;
}
