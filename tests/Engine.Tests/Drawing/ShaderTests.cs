/*
 * Checks how shader text turns into passes, keywords and properties, and which material a renderer
 * changes. The first three tests build a Shader from one text, and the third wraps it in a
 * Material; the last two put plain materials on MeshRenderer components. The detail limit and the
 * global keywords are static in ShaderGlobals, and shaders and materials that already exist follow
 * a change of them at once.
 */
using System.Numerics;
using Engine.Generated;

namespace Engine.Tests.Drawing;

public class ShaderTests : WorldTest
{
    /// <summary>
    /// Holds two versions of one shader: detail 1000 has one pass and detail 3000 has two, so
    /// PassCount tells which is in use. Inserting lines above "depth greater" breaks the test that
    /// expects an error at that place, the fourteenth line.
    /// </summary>
    private const string Text = """
        queue 2450
        tag RenderType Opaque Cutout
        keyword FLASH BURN
        property _Color color 1 0.5 0 1
        property _MainTex texture black
        [detail 1000]
        [pass]
        [vertex]
        void main() { }
        [fragment]
        void main() { }
        [detail 3000]
        [pass]
        depth greater
        blend alpha
        [vertex]
        void main() { }
        [fragment]
        void main() { }
        [pass]
        [vertex]
        void main() { }
        [fragment]
        void main() { }
        """;

    [Fact]
    public void The_most_detailed_version_below_the_limit_is_used()
    {
        var shader = new Shader("Test", Text);
        Assert.Equal((2450, "Opaque", 2), (shader.Queue, shader.TagOf("RenderType"), shader.PassCount));
        ShaderGlobals.HighestDetail = 2000;
        Assert.Equal(1, shader.PassCount);
        // 500 is below both versions, yet one pass must remain, so that the object is still drawn.
        ShaderGlobals.HighestDetail = 500;
        Assert.Equal(1, shader.PassCount);
    }

    [Fact]
    public void A_shader_with_a_mistake_logs_its_line_and_still_draws()
    {
        var shader = new Shader("Broken", Text.Replace("depth greater", "depth maybe"));
        Assert.Equal(1, shader.PassCount);
        Assert.Contains("\"Broken\"", Assert.Single(LoggedErrors));
        Assert.Contains("line 14", LoggedErrors.First());
    }

    [Fact]
    public void Values_and_keywords_survive_a_change_of_shader()
    {
        var material = new Material(new Shader("Test", Text));
        Assert.Equal(new Color(1, 0.5f, 0), material.Color);
        material.Set("_Power", 3f);
        material.SetKeyword("BURN", true);
        material.SetTextureOffset("_MainTex", new Vector2(0.5f, 0));
        // Bits follow the order of the keyword line: FLASH is bit 0 and BURN is bit 1. Global
        // keywords are merged into the same bits.
        Assert.Equal(0b10u, material.KeywordBits);
        ShaderGlobals.SetKeyword("FLASH", true);
        Assert.Equal(0b11u, material.KeywordBits);

        material.Shader = Shader.BuiltIn("Lit");
        // The bits belong to the current shader, while the material keeps BURN by name, just as it
        // keeps _Power, which the first shader never declared.
        Assert.Equal(0u, material.KeywordBits);
        Assert.Equal((3f, true), (material.GetFloat("_Power"), material.HasKeyword("BURN")));
        Assert.Equal((Vector2.One, new Vector2(0.5f, 0)), (material.MainTextureScale, material.MainTextureOffset));

        var copy = new Material(material);
        copy.Set("_Power", 4f);
        Assert.Equal(3f, material.GetFloat("_Power"));
    }

    [Fact]
    public void A_renderer_copies_a_shared_material_once_when_asked_for_its_own()
    {
        var shared = new Material { Color = Color.White };
        var (one, two) = (new SceneObject("One").Add<MeshRenderer>(), new SceneObject("Two").Add<MeshRenderer>());
        (one.SharedMaterial, two.SharedMaterial) = (shared, shared);
        // Reading Material puts a private copy into the slot of SharedMaterial; the next read must
        // return that copy and not make another.
        one.Material!.Color = Color.Black;
        Assert.Same(one.Material, one.SharedMaterial);
        Assert.NotSame(shared, one.SharedMaterial);
        Assert.Same(shared, two.SharedMaterial);
        Assert.Equal(Color.White, shared.Color);
    }

    [Fact]
    public void A_copied_renderer_does_not_change_with_the_materials_of_the_original()
    {
        ComponentKind.Register(EngineComponents.All);
        var original = new SceneObject("original").Add<MeshRenderer>();
        original.SharedMaterials = [new Material(), new Material()];
        original.Material!.Color = Color.White;
        var copy = original.Object.Copy().Get<MeshRenderer>()!;
        // The copied renderer must not share the private material that the original made before
        // the copy. The second slot was never asked for, so both still hold the same instance
        // there.
        original.Material!.Color = Color.Black;
        Assert.Equal(Color.White, copy.SharedMaterial!.Color);
        Assert.Same(original.SharedMaterials[1], copy.SharedMaterials[1]);
    }
}
