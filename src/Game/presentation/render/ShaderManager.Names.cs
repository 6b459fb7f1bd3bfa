/// <summary>Names that core, scripts and shaders share.</summary>
public sealed partial class ShaderManager
{
    /// <summary>Simpler lighting of figures.</summary>
    public const string SHADER_KEY_SIMPLE = "Q_SIMPLE";
    /// <summary>
    /// ShadowManager sets this keyword globally while shadows are on, and clears it when either the
    /// setting or the scene turns them off.
    /// </summary>
    public const string SHADER_KEY_SHADOW = "Q_SHADOW";
    public const string SHADER_KEY_WEATHER = "Q_WEATHER";
    public const string SHADER_KEY_CHARACTER_BURN = "Q_CHARACTER_BURN";
    public const string SHADER_KEY_CHARACTER_FLASH = "Q_CHARACTER_FLASH";
    public const string SHADER_KEY_CHARACTER_PETRIFY = "Q_CHARACTER_PETRIFY";
    public const string SHADER_KEY_CHARACTER_FOCUS = "Q_CHARACTER_FOCUS";

    /// <summary>Blends between two lightmaps, such as day and night.</summary>
    public const string SHADER_KEY_LIGHTMAP_TURN = "Q_LIGHTMAP_TURN";

    /// <summary>
    /// LightmapBlend reads the lightmaps and the weight back by these names, while ShaderManager
    /// writes them by the ids below. Both come from the same constant, so a name can be changed
    /// here without separating writer and reader.
    /// </summary>
    public const string SHADER_LIGHTMAP_MAIN = "_MainLightmap";
    public const string SHADER_LIGHTMAP_SUB = "_SubLightmap";
    public const string SHADER_FOG_COLOR_MAIN = "_MainFogColor";
    public const string SHADER_FOG_COLOR_SUB = "_SubFogColor";
    /// <summary>
    /// The fog distances are Vector2 values, sent in x and y of a Vector4 with z and w at 0.
    /// </summary>
    public const string SHADER_FOG_DISTANCE_MAIN = "_MainFogDistance";
    public const string SHADER_FOG_DISTANCE_SUB = "_SubFogDistance";
    /// <summary>
    /// The share of the second lightmap: at 0 LightmapBlend passes on the main one, at 1 the second
    /// one. It counts only while SHADER_KEY_LIGHTMAP_TURN is set.
    /// </summary>
    public const string SHADER_LIGHTMAP_TURN_WEIGHT = "_LightmapTurnWeight";

    /// <summary>
    /// These initialisers run before the constructor's body, so the ids and the maps below are
    /// ready when the constructor starts the loading that ends in ShaderCallBack.
    /// </summary>
    public int SHADER_ID_ADVANCE_TEX { get; } = IdOf("_AdvanceTex");
    public int SHADER_ID_ADVANCE_SKYBOX_TEX { get; } = IdOf("_AdvanceSkyboxTex");
    public int SHADER_ID_FLOW_MAP { get; } = IdOf("_FlowMap");
    public int SHADER_ID_FLOW_SPEED { get; } = IdOf("_FlowSpeed");
    public int SHADER_ID_RIM_DIR { get; } = IdOf("_RimDir");
    public int SHADER_ID_RIM_COLORL { get; } = IdOf("_RimColorL");
    public int SHADER_ID_RIM_COLORR { get; } = IdOf("_RimColorR");
    public int SHADER_ID_RIM_INTENSITY { get; } = IdOf("_RimIntensity");
    public int SHADER_ID_BURN_MASK { get; } = IdOf("_BurnMask");
    public int SHADER_ID_BURN_COLOR { get; } = IdOf("_BurnColor");
    public int SHADER_ID_BURN_CUTOUT { get; } = IdOf("_BurnCutout");
    public int SHADER_ID_FLASH_COLOR { get; } = IdOf("_FlashColor");
    public int SHADER_ID_FLASH_INTENSITY { get; } = IdOf("_FlashIntensity");
    public int SHADER_ID_FOCUS_COLOR { get; } = IdOf("_FocusColor");
    public int SHADER_ID_FOCUS_DIR { get; } = IdOf("_FocusDir");
    public int SHADER_ID_FOCUS_INTENSITY { get; } = IdOf("_FocusIntensity");
    public int SHADER_ID_SHADOW_FALLOFF_MAP { get; } = IdOf("_ShadowFalloffMap");
    /// <summary>
    /// Null while shadows are off, because the map has then been returned.
    /// </summary>
    public int SHADER_ID_SHADOW_MAP { get; } = IdOf("_ShadowMap");
    public int SHADER_ID_SHADOW_MATRIX_VP { get; } = IdOf("_ShadowMatrixVP");
    public int SHADER_ID_SHADOW_MATRIX_V { get; } = IdOf("_ShadowMatrixV");
    /// <summary>
    /// ShadowManager sends 1, the near plane, the far plane and 1 / far, which is (1, 0.01, 20,
    /// 0.05).
    /// </summary>
    public int SHADER_ID_SHADOW_PROJ_PARAMS { get; } = IdOf("_ShadowProjParams");
    public int SHADER_ID_SHADOW_COLOR { get; } = IdOf("_ShadowColor");
    public int SHADER_ID_WEATHER_DIR { get; } = IdOf("_WeatherDir");
    public int SHADER_ID_WEATHER_COLOR { get; } = IdOf("_WeatherColor");
    /// <summary>
    /// Set on a single material rather than globally, after it was switched to its transparent
    /// shader.
    /// </summary>
    public int SHADER_ID_TRANSPARENT_ALPHA { get; } = IdOf("_TransparentAlpha");
    public int SHADER_ID_LIGHTMAP_MAIN { get; } = IdOf(SHADER_LIGHTMAP_MAIN);
    public int SHADER_ID_LIGHTMAP_SUB { get; } = IdOf(SHADER_LIGHTMAP_SUB);
    public int SHADER_ID_FOG_COLOR_MAIN { get; } = IdOf(SHADER_FOG_COLOR_MAIN);
    public int SHADER_ID_FOG_COLOR_SUB { get; } = IdOf(SHADER_FOG_COLOR_SUB);
    public int SHADER_ID_FOG_DISTANCE_MAIN { get; } = IdOf(SHADER_FOG_DISTANCE_MAIN);
    public int SHADER_ID_FOG_DISTANCE_SUB { get; } = IdOf(SHADER_FOG_DISTANCE_SUB);
    public int SHADER_ID_LIGHTMAP_TURN_WEIGHT { get; } = IdOf(SHADER_LIGHTMAP_TURN_WEIGHT);

    /// <summary>
    /// ShadowManager reads this each time shadows turn on, so a new value reaches the shaders at
    /// the next such change.
    /// </summary>
    public Texture? Global_Shadow_Fallof_Map { get; set; } = BuiltIn.Load<Texture>("Shadermap/shadow_fallof_map");
    /// <summary>
    /// ShaderCallBack sends this and the burn map and colour to the shaders. Setting the property
    /// alone doesn't update the global value.
    /// </summary>
    public Texture? Global_Pow_Map { get; set; } = BuiltIn.Load<Texture>("Shadermap/pow_map");
    public Texture? Global_Burn_Map { get; set; } = BuiltIn.Load<Texture>("Shadermap/burn_mask_map");
    public Texture? Global_Danger_Map { get; set; } = BuiltIn.Load<Texture>("Shadermap/danger_map");
    public Texture? Global_Attack_Map { get; set; } = BuiltIn.Load<Texture>("Shadermap/attack_map");
    public Color Global_Burn_Color { get; set; } = new(0, 0.5f, 1);

    /// <summary>
    /// The string constants passed above are converted to ShaderName implicitly.
    /// </summary>
    private static int IdOf(ShaderName name) => name.Id;
}
