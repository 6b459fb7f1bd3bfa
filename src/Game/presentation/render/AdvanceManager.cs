/// <summary>Whether the scene has surfaces of the highest quality, and the sky that they reflect.</summary>
public sealed class AdvanceManager : Singleton<AdvanceManager>
{
    public bool AdvanceEnable { get; set; } = true;

    public bool AdvanceOpen { get; set; }

    public Texture? AdvanceSkyboxTex
    {
        get;
        set
        {
            if (value is null || field == value) return;
            field = value;
            ShaderGlobals.Set(ShaderManager.Instance.SHADER_ID_ADVANCE_SKYBOX_TEX, value);
        }
    }

    public void SetStart(SceneProxy? proxy)
    {
        if (proxy is null) return;
        AdvanceOpen = proxy._AdvanceOpen;
        AdvanceSkyboxTex = proxy._AdvanceSkyboxTex;
    }

    public void SetStop() => AdvanceOpen = false;
}
