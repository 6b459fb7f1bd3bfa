/*
 * Checks the packing tool from its input files to its messages: which bundles a run makes, and how
 * faults in shaders, templates, scripts, settings and texts are reported. Each test writes small
 * source files into its own temporary folder, then calls a reader or recipe directly or goes
 * through Run, which packs two small bundles and returns their count with the errors. The
 * constructor registers the component and asset kinds before a test body starts, and Dispose
 * deletes the folder afterwards.
 */
using Engine.Generated;
using Pack.Bundles;
using Pack.Templates;

namespace Game.Tests.Data;

public sealed class PackerTests : GameTest
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so no case sees files that another one wrote.
    /// </summary>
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

    /// <summary>
    /// The steps build on one another, as each Run finds what the earlier ones left. The number is
    /// the count of bundles made in that run: 2 at first, 0 when nothing changed, and 2 again for a
    /// second package folder, which has no earlier result to rely on.
    /// </summary>
    [Fact]
    public void Only_what_changed_is_packed_and_a_package_with_faults_stays_as_it_was()
    {
        Write("atlas.txt", "panel;cell");
        Write("window.txt", "ui/atlas#panel");
        Assert.Equal((2, ""), Run("package"));
        var before = Snapshot("package");
        Assert.Equal((0, ""), Run("package"));
        Assert.Equal((2, ""), Run("other"));
        // Paths are compared, not contents: equal input must give equal file names in another
        // folder.
        Assert.Equal(before, Snapshot("other"));

        // The window did not change, but what it refers to is gone.
        Write("atlas.txt", "cell");
        // The atlas is made anew, hence 1, while the window fails on the sprite it names.
        Assert.Equal((1, "window.bdlpack: there is no \"ui/atlas#panel\"."), Run("package"));
        // Assert.Subset takes the larger set first: each file from before must still be there
        // after the failed run, though new ones may have come.
        Assert.Subset(Snapshot("package").ToHashSet(), before.ToHashSet());
        Write("window.txt", "ui/atlas#cell");
        Assert.Equal((1, ""), Run("package"));

        // Single also proves that no older window file was left beside the new one, since two
        // matches would make it throw.
        var damaged = Directory.GetFiles(Path.Combine(folder, "package"), "window_*", SearchOption.AllDirectories).Single();
        File.WriteAllText(damaged, "cut");
        // No input changed, yet one bundle is made, so the packer has to notice that a packed file
        // is no longer as it left it.
        Assert.Equal((1, ""), Run("package"));
        Assert.Equal(4, Snapshot("package").Length);
    }

    /// <summary>
    /// Both texts have their fault on the third line. In the second, a comment and a blank line
    /// come first, so lines without a statement must count too.
    /// </summary>
    [Theory]
    [InlineData("queue 3000\n[pass]\nblend glass\n", "there is no blending \"glass\"")]
    [InlineData("// A comment.\n\nqueu 3000\n", "\"queu\" is unknown here")]
    public void A_shader_that_cannot_be_read_is_not_packed(string text, string expected)
    {
        Directory.CreateDirectory(Path.Combine(folder, "shaders"));
        File.WriteAllText(Path.Combine(folder, "shaders", "Fog.shader"), text);
        var recipe = Pack.Art.Shaders.ShaderRecipe.Make(folder);
        // Building the recipe must not throw, as that happens outside Assert.Throws; the fault has
        // to come from the recipe's own Make.
        Assert.Equal($"Fog.shader, line 3: {expected}.", Assert.Throws<InvalidDataException>(() => recipe.Make(new OtherBundles())).Message);
    }

    /// <summary>
    /// A message leads from the file to the object's path, such as A/B for a child, and on to the
    /// component or field. A name close to a known one brings a suggestion, as UiText for UiTxt.
    /// The last case is broken JSON, so it has a line number instead of a path.
    /// </summary>
    [Theory]
    [InlineData("""{ "name": "A", "colour": 1 }""", "A, colour: there is no such field.")]
    [InlineData("""{ "name": "A", "children": [{ "name": "B", "position": [1, 2] }] }""", "A/B, position: [1,2] does not fit")]
    [InlineData("""{ "name": "A", "components": { "UiTxt": {} } }""", "A, components: there is no component \"UiTxt\"; possible: UiText")]
    [InlineData("""{ "name": "A", "components": { "UiText": { "FontSize": "big" } } }""", "A, UiText.FontSize: \"big\" does not fit")]
    [InlineData("""{ "name": "A", "components": { "UiText": { "FontSize": 2.5 } } }""", "A, UiText.FontSize: 2.5 does not fit")]
    [InlineData("""{ "name": "A", "components": { "UiText": { "Alignment": "Up" } } }""", "A, UiText.Alignment: \"Up\" is none of ")]
    [InlineData("""{ "name": "A", "components": { "UiText": { "Colour": 2 } } }""", "A, UiText.Colour: there is no such field; possible: Color.")]
    [InlineData("""{ "name": "A", "components": { "Canvas": { "Camera": "#Eye" } } }""", "A, Canvas.Camera: there is no \"#Eye\".")]
    [InlineData("""{ "name": "A", "children": [{ "name": "B", "like": "Bottom" }] }""", "A/B: there is no part \"Bottom\"; possible: Button.")]
    [InlineData("""{ "name": "A", "like": "Endless" }""", "A: the part \"Endless\" is \"like\" itself")]
    [InlineData("""{ "name": "A", "text": "x" }""", "A: the field \"text\" needs a UiText")]
    [InlineData("""{ "name": "A", "active": "no" }""", "A, active: \"no\" does not fit: it should be a Boolean.")]
    [InlineData("""{ "name": "A", "children": ["B"] }""", "A: each of its children must be an object.")]
    [InlineData("{\n\"name\": \"A\",\n\"tag\" 1 }", "line 3: ")]
    public void Faults_in_templates_name_file_object_and_field(string text, string expected)
    {
        Write("panel.json", text);
        var fault = Assert.Throws<InvalidDataException>(() => ReadPanel());
        // Several expected texts stop before the message ends, for instance ahead of the values
        // that follow "is none of", so the start is compared.
        Assert.StartsWith("panel.json, " + expected, fault.Message);
    }

    /// <summary>
    /// The part Button in parts.json supplies the size, the font size 24, the centred text and the
    /// child Text. BtnOk changes some of this and BtnNo nothing, so the two together show what is
    /// merged and that a change to one does not reach the other.
    /// </summary>
    [Fact]
    public void An_object_like_a_part_keeps_what_it_does_not_change()
    {
        // The list of children ends with a comma, which the reader has to accept.
        Write("panel.json", """
            { "name": "Panel", "layer": "UI", "children": [
              { "name": "BtnOk", "like": "Button", "text": "确定", "components": { "UiRect": { "Pivot": [0, 0] } },
                "children": [{ "name": "Text", "components": { "UiText": { "FontSize": 32 } } }, { "name": "Mark" }] },
              { "name": "BtnNo", "like": "Button" },
              { "name": "Choice", "components": { "UiDropDown": { "Options": [{ "Text": "a" }, { "Text": "b" }] } } },
            ] }
            """);
        var panel = ReadPanel().Copy();
        var (first, second) = (panel.Find("BtnOk")!, panel.Find("BtnNo")!);
        var text = first.Find("Text")!.Get<UiText>()!;
        // The field "text" of BtnOk lands in the UiText of its child, 32 replaces the part's 24,
        // and Centre still comes from the part.
        Assert.Equal(("确定", 32, Alignment.Centre), (text.Text, text.FontSize, text.Alignment));
        Assert.Equal((new Vector2(208, 56), Vector2.Zero), (first.Rect!.SizeOffset, first.Rect.Pivot));
        // The child named Text is merged with the part's child of that name instead of being added
        // beside it, so Mark has index 1 and not 2.
        Assert.Same(first.Children[1], first.Find("Mark"));
        Assert.Equal(("", new Vector2(0.5f)), (second.Find("Text")!.Get<UiText>()!.Text, second.Rect!.Pivot));
        // A part's references stay inside the copy that was made of it.
        Assert.Same(second.Find("Text")!.Get<UiText>(), second.Get<UiButton>()!.Graphic);
        Assert.Equal(panel.Layer, text.Object.Layer);
        Assert.Equal(["a", "b"], panel.Find("Choice")!.Get<UiDropDown>()!.Options.Select(static o => o.Text));
    }

    [Fact]
    public void Faults_in_scripts_name_file_and_line_and_all_are_reported()
    {
        var scripts = Directory.CreateDirectory(Path.Combine(folder, "scripts")).FullName;
        File.WriteAllText(Path.Combine(scripts, "A.lua"), "print('a')\nprint('b'\nlocal c");
        File.WriteAllText(Path.Combine(scripts, "B.lua"), "return 1");
        File.WriteAllText(Path.Combine(scripts, "C.lua"), "x = = 1");
        Assert.Equal("A.lua:3: ')' expected (to close '(' at line 2) near 'local'\nC.lua:1: unexpected symbol near '='",
            Assert.Throws<InvalidDataException>(() => ContentFiles.Scripts(folder).Single().Make(new OtherBundles())).Message);
    }

    [Fact]
    public void Faults_in_settings_and_flags_are_found_before_the_start()
    {
        var settings = Directory.CreateDirectory(Path.Combine(folder, "settings")).FullName;
        // The content folder's settings are copied first, so that files not overwritten below are
        // complete and add no faults to the list.
        foreach (var file in Directory.GetFiles(Path.Combine(PackageFolder.Content, "settings")))
            File.Copy(file, Path.Combine(settings, Path.GetFileName(file)));
        File.WriteAllText(Path.Combine(settings, "connection.json"), "{ \"signingKey\": \"a\", \"fallbackHost\": \"b\" }");
        File.WriteAllText(Path.Combine(settings, "phone.json"), "{\n  \"answerSecond\": 1\n}");
        File.WriteAllText(Path.Combine(settings, "mask.txt"), "AC 4G");
        // A line that starts with # is a comment, but # behind a value is not: IsSdk gets all of
        // "0 # none" and is refused. IsOpenLog counts as the same flag with or without spaces
        // around the equals sign.
        File.WriteAllText(Path.Combine(folder, "game.txt"), "# Sample\nIsOpenLog = 1\nIsMusk = 0\nRecordLogLvl = all\nIsOpenLog=0\nIsSdk = 0 # none\nIsShowCopyRight = false\n");
        var patch = Directory.CreateDirectory(Path.Combine(folder, "patch")).FullName;
        File.WriteAllText(Path.Combine(patch, "notices.json"), "[\n  { \"nam\": \"灯会\" }\n]");
        File.WriteAllText(Path.Combine(patch, "check.txt"), "version = 1.0.0.1\nIsOpenUpdat = 2\n");
        // The whole list is compared, so the order matters too: settings, then the notices of the
        // patch folder, then the flags of game.txt and of check.txt.
        Assert.Equal(
        [
            "connection.json, line 1: JSON deserialization for type 'ConnectionSettings' was missing required properties including: 'developmentTokenPrefix'.",
            "phone.json, line 2: The JSON property 'answerSecond' could not be mapped to any .NET member contained in type 'PhoneSettings'.",
            "mask.txt must hold 128 bytes in hexadecimal. Word 2 is not right.",
            "notices.json, line 2: The JSON property 'nam' could not be mapped to any .NET member contained in type 'NoticeInfo'.",
            "game.txt: there is no flag IsMusk; possible: IsMask.",
            "game.txt: RecordLogLvl must be a whole number, not \"all\".",
            "game.txt: IsOpenLog occurs twice: delete one of the lines.",
            "game.txt: IsSdk must be a whole number, not \"0 # none\".",
            "game.txt: IsShowCopyRight must be a whole number, not \"false\".",
            "check.txt: there is no flag IsOpenUpdat; possible: IsOpenUpdate.",
        ], StartFiles.FindFaults(folder));
    }

    [Fact]
    public void Faults_in_texts_name_file_and_line_and_backup_files_are_ignored()
    {
        var texts = Directory.CreateDirectory(Path.Combine(folder, "config", "AIConfs")).FullName;
        // This object is never closed, so the first Read below would throw if the backup file were
        // read.
        File.WriteAllText(Path.Combine(texts, "Calm.json~"), "{");
        File.WriteAllText(Path.Combine(texts, "Calm.json"), """{ "type": "SequenceNode" }""");
        Assert.Equal("Calm", Assert.Single(Read()).Name);
        File.WriteAllText(Path.Combine(texts, "Calm.json"), "{\n\"a\": }");
        Assert.StartsWith("Calm.json, line 2: ", Assert.Throws<InvalidDataException>(Read).Message);
        // In UTF-8, 0xCF opens a character of two bytes and 0xE6 cannot be its second, so the
        // bytes are invalid although the JSON around them is whole.
        File.WriteAllBytes(Path.Combine(texts, "Calm.json"), [.. "{ \"a\": \""u8, 0xCF, 0xE6, .. "\" }"u8]);
        Assert.Equal("Calm.json: the file is not in UTF-8: save it in that encoding.",
            Assert.Throws<InvalidDataException>(Read).Message);

        // Spreading into an array runs the recipe to its end, so a fault that shows only while the
        // assets are enumerated still falls inside Assert.Throws.
        Asset[] Read() => [.. ContentFiles.Texts(folder).First().Make(new OtherBundles())];
    }

    /// <summary>
    /// The caller must have written panel.json. Endless refers to itself, but that is a fault only
    /// once an object asks for it, as panels that use Button alone are read without complaint. The
    /// path "#./Text" starts at the button itself, which lets each copy find its own Text.
    /// </summary>
    private Template ReadPanel()
    {
        Write("parts.json", """
            { "Endless": { "like": "Endless" },
              "Button": {
                "components": { "UiRect": { "SizeOffset": [208, 56] }, "UiButton": { "Graphic": "#./Text" } },
                "children": [{ "name": "Text", "components": { "UiText": { "FontSize": 24, "Alignment": "Centre" } } }] } }
            """);
        return TemplateText.Read(Path.Combine(folder, "panel.json"), TemplateParts.Read(Path.Combine(folder, "parts.json")),
            new OtherBundles());
    }

    private void Write(string file, string text) => File.WriteAllText(Path.Combine(folder, file), text);

    /// <summary>Packs an atlas with the sprites in `atlas.txt`, and a window with the one in `window.txt`.</summary>
    private (int Made, string Errors) Run(string package)
    {
        var (atlas, window) = (Path.Combine(folder, "atlas.txt"), Path.Combine(folder, "window.txt"));
        // A recipe has a name, its input files and a function that makes its assets. The window
        // lists window.txt alone, though its function also looks up a sprite of ui/atlas through
        // `others`; this is how a changed atlas can break a window whose own file is untouched.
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
        // Each run has a new Packer, so what was packed earlier has to be found outside this
        // object.
        var made = new Packer(folder, Path.Combine(folder, package)).Run(recipes, [], [], errors);
        return (made, string.Join('\n', errors));
    }

    /// <summary>
    /// GetFiles promises no order, so the paths are sorted to make two snapshots comparable.
    /// </summary>
    private string[] Snapshot(string package) =>
        [.. Directory.GetFiles(Path.Combine(folder, package, "assetbundles"), "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Path.Combine(folder, package), file)).Order(StringComparer.Ordinal)];
}
