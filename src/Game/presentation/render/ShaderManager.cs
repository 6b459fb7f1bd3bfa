/// <summary>
/// The game's shaders by name, and the shader state that all materials share. A figure's material can be switched to the shaders
/// that make it visible through walls or transparent, and back.
/// </summary>
[ForScripts]
public sealed partial class ShaderManager : AssetHolder<ShaderManager>
{
    /// <summary>
    /// Filled by ShaderCallBack; before that, Find throws for every name and TryFind returns null.
    /// </summary>
    private readonly Dictionary<string, Shader> m_kShaderlDic = [];
    /// <summary>
    /// Figures with these shaders get the simple keyword even when full lighting is asked for.
    /// </summary>
    private readonly HashSet<Shader> m_DictCharacterSimpleShader = [];
    /// <summary>
    /// In these three maps the key is the shader that a material has now, and the value the one it
    /// gets.
    /// </summary>
    private readonly Dictionary<Shader, Shader> m_DictCharacter2Prespective = [];
    private readonly Dictionary<Shader, Shader> m_DictCharacter2Transparent = [];
    private readonly Dictionary<Shader, Shader> m_DictSpecial2Character = [];
    private readonly LightmapBlend lightmap = new();

    public ShaderManager() =>
        Assets.LoadAssets<Shader>(AssetType.Shader, Assets.GetAssetName(AssetType.Shader, "Shader"), ShaderCallBack);

    public static ShaderManager GetInstance() => Instance;

    /// <summary>Throws for an unknown name.</summary>
    public Shader Find(string shaderName) => m_kShaderlDic[shaderName];

    /// <summary>
    /// For shaders that content may lack: LightmapBlend takes null as a sign to pass on one
    /// lightmap unblended.
    /// </summary>
    internal Shader? TryFind(string shaderName) => m_kShaderlDic.GetValueOrDefault(shaderName);

    /// <summary>1000 is low, 2000 medium, other values are high.</summary>
    public void SetShaderLOD(int level)
    {
        // Exactly one of the three keywords is on. A level of 1500, for example, counts as high
        // and sets the detail to 3000.
        ShaderGlobals.SetKeyword("_QUALITY_LOW", level == 1000);
        ShaderGlobals.SetKeyword("_QUALITY_MEDIUM", level == 2000);
        ShaderGlobals.SetKeyword("_QUALITY_HIGH", level is not (1000 or 2000));
        ShaderGlobals.HighestDetail = level is 1000 or 2000 ? level : 3000;
    }

    public void SetCharacterTransparentShader(Material? mat, float transparentAlpha)
    {
        // The alpha is written only after a successful switch, which also proves that the material
        // isn't null. Materials with other shaders stay untouched.
        if (Switch(mat, m_DictCharacter2Transparent)) mat!.Set(SHADER_ID_TRANSPARENT_ALPHA, transparentAlpha);
    }

    /// <summary>Makes the figure visible through walls.</summary>
    public void SetCharacterPrespectiveShader(Material? mat) => Switch(mat, m_DictCharacter2Prespective);

    /// <summary>Switches the figure back to its normal shader.</summary>
    public void SetCharacterShader(Material? mat) => Switch(mat, m_DictSpecial2Character);

    /// <summary>Draws a figure with simpler lighting, unless full lighting is asked for and its shader supports it.</summary>
    public void SetCharacterSimpleKeyword(Material? mat, bool forceLit) =>
        mat?.SetKeyword(SHADER_KEY_SIMPLE, !forceLit || m_DictCharacterSimpleShader.Contains(mat.Shader));

    public void SetLightmapTurnKeyword(bool turn)
    {
        // The global value must be set first, here and in the setters below, because Update reads
        // it back to see what changed.
        ShaderGlobals.SetKeyword(SHADER_KEY_LIGHTMAP_TURN, turn);
        lightmap.Update();
    }

    public void SetMainLightmap(Texture? texture)
    {
        ShaderGlobals.Set(SHADER_ID_LIGHTMAP_MAIN, texture);
        lightmap.Update();
    }

    public void SetSubLightmap(Texture? texture)
    {
        ShaderGlobals.Set(SHADER_ID_LIGHTMAP_SUB, texture);
        lightmap.Update();
    }

    /// <summary>
    /// Fog colours and distances need no lightmap update, since LightmapBlend doesn't read them.
    /// </summary>
    public void SetMainFogColor(Color color) => ShaderGlobals.Set(SHADER_ID_FOG_COLOR_MAIN, color);

    public void SetSubFogColor(Color color) => ShaderGlobals.Set(SHADER_ID_FOG_COLOR_SUB, color);

    public void SetMainFogDictance(Vector2 distance) =>
        ShaderGlobals.Set(SHADER_ID_FOG_DISTANCE_MAIN, new Vector4(distance, 0, 0));

    public void SetSubFogDictance(Vector2 distance) => ShaderGlobals.Set(SHADER_ID_FOG_DISTANCE_SUB, new Vector4(distance, 0, 0));

    public void SetLightmapTurnWeight(float weight)
    {
        // With turning on and both maps set, 0.3 makes LightmapBlend mix them if its shader is
        // loaded, while 1 passes on the second map alone.
        ShaderGlobals.Set(SHADER_ID_LIGHTMAP_TURN_WEIGHT, weight);
        lightmap.Update();
    }

    /// <summary>
    /// Returns false and changes nothing if there is no material or its shader has no entry, so
    /// callers may pass materials that don't belong to figures.
    /// </summary>
    private static bool Switch(Material? mat, Dictionary<Shader, Shader> twins)
    {
        if (mat is null || !twins.TryGetValue(mat.Shader, out var twin)) return false;
        mat.Shader = twin;
        return true;
    }

    private void ShaderCallBack(Shader[]? assets)
    {
        // Must come first, since the steps below look up shaders by name. If a name occurs twice,
        // the first shader is kept.
        foreach (var shader in assets ?? []) m_kShaderlDic.TryAdd(shader.Name, shader);
        ShaderGlobals.Set("_Powmap", Global_Pow_Map);
        ShaderGlobals.Set(SHADER_ID_BURN_MASK, Global_Burn_Map);
        ShaderGlobals.Set(SHADER_ID_BURN_COLOR, Global_Burn_Color);
        // Three kinds with three variants each: all nine shaders must be among the assets, or Find
        // throws.
        foreach (var kind in (ReadOnlySpan<string>)["Simple", "Advance", "Advance Bump"]) AddCharacter("Q/Character " + kind);
        foreach (var twin in (ReadOnlySpan<string>)["", " Prespective", " Semi Transparent"])
            m_DictCharacterSimpleShader.Add(Find("Q/Character Simple" + twin));
    }

    private void AddCharacter(string name)
    {
        var (plain, throughWalls, seeThrough) = (Find(name), Find(name + " Prespective"), Find(name + " Semi Transparent"));
        // Both other variants lead to the wanted one, so a see-through figure can become visible
        // through walls without going back to the plain shader first. The next two lines do the
        // same for the other directions.
        m_DictCharacter2Prespective[plain] = m_DictCharacter2Prespective[seeThrough] = throughWalls;
        m_DictCharacter2Transparent[plain] = m_DictCharacter2Transparent[throughWalls] = seeThrough;
        m_DictSpecial2Character[throughWalls] = m_DictSpecial2Character[seeThrough] = plain;
    }
}
