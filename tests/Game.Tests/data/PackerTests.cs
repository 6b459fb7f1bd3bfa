using Engine;
using Engine.Generated;
using GameCore.LayerExt;
using Pack.Bundles;
using Pack.Templates;

namespace Game.Tests.Data;

public sealed class PackerTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("pack").FullName;

    public PackerTests()
    {
        GameLayer.Configure();
        ComponentKind.Register(EngineComponents.All);
        AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);
    }

    public override void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Only_what_changed_is_packed_and_a_package_with_faults_stays_as_it_was()
    {
        Write("atlas.txt", "panel;cell");
        Write("window.txt", "ui/atlas#panel");
        Assert.Equal((2, ""), Run("package"));
        var before = Snapshot("package");
        Assert.Equal((0, ""), Run("package"));
        Assert.Equal((2, ""), Run("other"));
        Assert.Equal(before, Snapshot("other"));

        // The window did not change, but what it refers to is gone.
        Write("atlas.txt", "cell");
        Assert.Equal((1, "window.bdlpack: there is no \"ui/atlas#panel\"."), Run("package"));
        Assert.Subset(Snapshot("package").ToHashSet(), before.ToHashSet());
        Write("window.txt", "ui/atlas#cell");
        Assert.Equal((1, ""), Run("package"));

        var damaged = Directory.GetFiles(Path.Combine(folder, "package"), "window_*", SearchOption.AllDirectories).Single();
        File.WriteAllText(damaged, "cut");
        Assert.Equal((1, ""), Run("package"));
        Assert.Equal(4, Snapshot("package").Length);
    }

    [Theory]
    [InlineData("""{ "name": "A", "colour": 1 }""", "A, colour: there is no such field.")]
    [InlineData("""{ "name": "A", "children": [{ "name": "B", "position": [1, 2] }] }""", "A/B, position: [1, 2] does not fit")]
    [InlineData("""{ "name": "A", "components": { "UiTxt": {} } }""", "A, components: there is no component \"UiTxt\".")]
    [InlineData("""{ "name": "A", "components": { "UiText": { "FontSize": "big" } } }""", "A, UiText.FontSize: \"big\" does not fit")]
    [InlineData("""{ "name": "A", "components": { "UiText": { "FontSize": 2.5 } } }""", "A, UiText.FontSize: 2.5 does not fit")]
    [InlineData("""{ "name": "A", "components": { "UiText": { "Alignment": "Up" } } }""", "A, UiText.Alignment: \"Up\" is none of ")]
    [InlineData("""{ "name": "A", "components": { "UiText": { "Size": 2 } } }""", "A, UiText.Size: there is no such field.")]
    [InlineData("""{ "name": "A", "components": { "Canvas": { "Camera": "#Eye" } } }""", "A, Canvas.Camera: there is no \"#Eye\".")]
    [InlineData("{\n\"name\": \"A\",\n\"tag\" 1 }", "line 3: ")]
    public void Faults_in_templates_name_file_object_and_field(string text, string expected)
    {
        Write("panel.json", text);
        var fault = Assert.Throws<InvalidDataException>(() => TemplateText.Read(Path.Combine(folder, "panel.json"), new OtherBundles()));
        Assert.StartsWith("panel.json, " + expected, fault.Message);
    }

    private void Write(string file, string text) => File.WriteAllText(Path.Combine(folder, file), text);

    /// <summary>An atlas with the sprites that its file names, and a window that refers to one.</summary>
    private (int Made, string Errors) Run(string package)
    {
        var (atlas, window) = (Path.Combine(folder, "atlas.txt"), Path.Combine(folder, "window.txt"));
        BundleRecipe[] recipes =
        [
            new("ui/atlas", [atlas], _ => File.ReadAllText(atlas).Split(';').Select(static name => new Sprite { Name = name })),
            new("window", [window], others =>
            {
                var root = SceneObject.CreateStored("window");
                root.Add<UiImage>().Sprite = others.At<Sprite>(File.ReadAllText(window));
                return [new Template(root) { Name = "window" }];
            }),
        ];
        var errors = new List<string>();
        var made = new Packer(folder, Path.Combine(folder, package)).Run(recipes, [], [], errors);
        return (made, string.Join('\n', errors));
    }

    private string[] Snapshot(string package) =>
        [.. Directory.GetFiles(Path.Combine(folder, package, "assetbundles"), "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Path.Combine(folder, package), file)).Order(StringComparer.Ordinal)];
}
