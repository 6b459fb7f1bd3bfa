/*
 * Checks `ShaderManager` from C# and from Lua: switching the shaders of figures, the global
 * quality keywords, and the blending of day and night lightmaps. The constructor packs the shaders
 * first, since the tests look them up by name. `After` runs a change on a new material and returns
 * the resulting shader's name. Keywords, textures and numbers for all shaders live in the static
 * `ShaderGlobals`, so tests set the state they start from.
 */
using Pack.Art.Shaders;
using Pack.Bundles;

namespace Game.Tests.Presentation;

/// <summary>`ShaderManager` with the shaders of the sample game.</summary>
public sealed class ShaderTests : ScriptHostTest
{
    public ShaderTests() => Package.AddShaders();

    private static ShaderManager Shaders => ShaderManager.Instance;

    [Theory]
    [InlineData("Simple")]
    [InlineData("Advance")]
    [InlineData("Advance Bump")]
    public void A_figure_can_change_between_all_its_shaders(string kind)
    {
        var plain = "Q/Character " + kind;
        var (throughWalls, seeThrough) = (plain + " Prespective", plain + " Semi Transparent");
        // Each of the three shaders serves as the starting point for all three changes, including
        // the change to itself, so none depends on coming from the plain one.
        foreach (var name in new[] { plain, throughWalls, seeThrough })
        {
            Assert.Equal(throughWalls, After(name, Shaders.SetCharacterPrespectiveShader));
            Assert.Equal(seeThrough, After(name, static mat => Shaders.SetCharacterTransparentShader(mat, 0.4f)));
            Assert.Equal(plain, After(name, Shaders.SetCharacterShader));
        }
        var material = new Material(Shaders.Find(plain));
        // When both the view through walls and transparency are asked for, transparency wins. The
        // second round finds the shader already in place and must still update the alpha to 0.2.
        foreach (var alpha in new[] { 0.4f, 0.2f })
        {
            AvatarAssetsManager.SetShader(material, focusLit: false, focusPerspective: true, focusTransparent: true, alpha);
            Assert.Equal((seeThrough, alpha), (material.Shader.Name, material.GetFloat("_TransparentAlpha")));
        }
    }

    [Fact]
    public void Other_surfaces_keep_their_shader_and_missing_ones_are_errors()
    {
        const string other = "Custom/Frozen";
        // A shader that is not one of the figure's family is left as it is, without an exception
        // or a logged error.
        Assert.Equal(other, After(other, Shaders.SetCharacterPrespectiveShader));
        Assert.Equal(other, After(other, static mat => Shaders.SetCharacterTransparentShader(mat, 1)));
        // A null material is accepted here, whereas the unknown shader name below throws.
        Shaders.SetCharacterShader(null);
        Assert.Throws<KeyNotFoundException>(() => Shaders.Find("Nowhere"));
        Assert.Empty(LoggedErrors);
    }

    [Theory]
    [InlineData("Q/Character Simple Prespective", true, true)]
    [InlineData("Q/Character Advance", true, false)]
    [InlineData("Q/Character Advance", false, true)]
    public void Full_lighting_needs_a_request_and_a_shader_that_supports_it(string shader, bool forceLit, bool simple)
    {
        var material = new Material(Shaders.Find(shader));
        // The keyword starts as the opposite of the expected result, so the call has to change it
        // and can't pass by doing nothing.
        material.SetKeyword("Q_SIMPLE", !simple);
        Shaders.SetCharacterSimpleKeyword(material, forceLit);
        Assert.Equal(simple, material.HasKeyword("Q_SIMPLE"));
    }

    /// <summary>
    /// The level 1500 shows that values between the steps count as high: the detail becomes 3000
    /// and not the nearest step.
    /// </summary>
    [Theory]
    [InlineData(1000, "_QUALITY_LOW", 1000)]
    [InlineData(1500, "_QUALITY_HIGH", 3000)]
    [InlineData(2000, "_QUALITY_MEDIUM", 2000)]
    [InlineData(3000, "_QUALITY_HIGH", 3000)]
    public void Exactly_one_quality_keyword_is_set(int level, string keyword, int detail)
    {
        // Setting the medium level first leaves a keyword behind that the second call must clear,
        // or two would be found.
        Shaders.SetShaderLOD(2000);
        Shaders.SetShaderLOD(level);
        string[] qualities = ["_QUALITY_LOW", "_QUALITY_MEDIUM", "_QUALITY_HIGH"];
        Assert.Equal([keyword], qualities.Where(static quality => ShaderGlobals.HasKeyword(quality)));
        Assert.Equal(detail, ShaderGlobals.HighestDetail);
    }

    [Fact]
    public void Scripts_can_set_values_of_materials_and_of_all_shaders()
    {
        // The names without `local` are globals of the script, which is how `Value` can read them
        // afterwards.
        Start("""
            local shaders = ShaderManager.Instance
            material = Material(shaders:Find('Q/Character Advance'))
            material:Set(shaders.SHADER_ID_BURN_CUTOUT, 0.5)
            material:SetKeyword(ShaderManager.SHADER_KEY_CHARACTER_BURN, true)
            shaders:SetCharacterTransparentShader(material, 0.25)
            shaders:SetSubFogDictance(Vector2(3, 9))
            shaders:SetLightmapTurnWeight(0.75)
            grey = MaterialManager.Instance:GetMaterial('')
            kept = MaterialManager.Instance:Recycle(grey)
            """);
        var material = Assert.IsType<Material>(Value("material"));
        Assert.Equal((0.5f, 0.25f, true),
            (material.GetFloat("_BurnCutout"), material.GetFloat("_TransparentAlpha"), material.HasKeyword("Q_CHARACTER_BURN")));
        // The two numbers of the fog distance arrive in a vector of four, with zeros in the rest.
        Assert.Equal((new(3, 9, 0, 0), 0.75f),
            (ShaderGlobals.GetVector("_SubFogDistance"), ShaderGlobals.GetFloat("_LightmapTurnWeight")));
        // `Recycle` hands nothing back, so the script's `kept` is nil and becomes null here.
        Assert.Equal(("Unlit/Transparent Colored (Gray)", null), (((Material)Value("grey")!).Shader.Name, Value("kept")));
    }

    [Fact]
    public void Scenes_read_the_lightmap_of_the_time_of_day()
    {
        // The textures have the same content and are told apart by identity, so `Assert.Same`
        // shows which one the scenes read.
        var (day, night) = (new Texture(1, 1, new byte[4]), new Texture(1, 1, new byte[4]));
        Shaders.SetMainLightmap(day);
        Shaders.SetSubLightmap(night);
        Shaders.SetLightmapTurnWeight(1);
        // A weight of 1 has no effect while the keyword is off, and the day remains.
        Assert.Same(day, ShaderGlobals.GetTexture("_Lightmap"));
        Shaders.SetLightmapTurnKeyword(true);
        Assert.Same(night, ShaderGlobals.GetTexture("_Lightmap"));
        Shaders.SetLightmapTurnWeight(0.5f);
        // A blended texture is made just for weights between the ends. At 1 and 0 the given
        // textures themselves are used.
        Assert.IsType<RenderTexture>(ShaderGlobals.GetTexture("_Lightmap"));
        Shaders.SetLightmapTurnWeight(0);
        Assert.Same(day, ShaderGlobals.GetTexture("_Lightmap"));
    }

    [Fact]
    public void Lightmaps_are_set_also_without_a_shader_that_blends_them()
    {
        var all = ShaderRecipe.Make(PackageFolder.Content).Make(new OtherBundles());
        // All shaders but the blending one are packed, so a weight of 0.5 has nothing to blend
        // with. The calls must get through, and the weight must still reach the shaders.
        Package.Add("shader.bdlpack", [.. all.Where(static shader => shader.Name != "Scene/LightBlend")]);
        Shaders.SetMainLightmap(new Texture(1, 1, new byte[4]));
        Shaders.SetSubLightmap(new Texture(1, 1, new byte[4]));
        Shaders.SetLightmapTurnKeyword(true);
        Shaders.SetLightmapTurnWeight(0.5f);
        Assert.Equal(0.5f, ShaderGlobals.GetFloat("_LightmapTurnWeight"));
    }

    [Fact]
    public void Shaders_of_templates_are_found_under_their_old_names()
    {
        var stored = new SceneObject("carrier");
        var brought = new Shader("Brought", "");
        stored.Add<MeshRenderer>().SharedMaterial = new Material(brought);
        var (labs, calls) = (new ShaderLabs(), 0);
        // Nothing is loaded yet, so the answer is false and the callback is only handed over.
        Assert.False(labs.loadShaders(() => calls++));
        labs.finish([new Template(stored)]);
        // The tuple is evaluated from left to right, so `calls` is read after the second
        // `loadShaders`. The two requests together may lead to one call.
        Assert.Equal((true, 1), (labs.loadShaders(() => calls++), calls));
        // A shader that came with a template's material is found under a name that differs from
        // its own, "Brought".
        Assert.Same(brought, labs.getShader("Custom/CharacterShaderLite"));
        Assert.Equal("Custom/CharacterShaderPLM3", labs.getShader("Custom/RoleFlowLight").Name);
    }

    /// <summary>
    /// A new material for each call keeps the keywords and values of one change from influencing
    /// the next.
    /// </summary>
    private static string After(string shader, Action<Material?> change)
    {
        var material = new Material(Shaders.Find(shader));
        change(material);
        return material.Shader.Name;
    }
}
