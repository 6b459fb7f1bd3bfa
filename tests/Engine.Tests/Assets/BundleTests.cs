/*
 * Round-trips assets through the bundle format: a test builds them in memory, Pack writes them to
 * a byte array, and Bundle opens and loads that array, or a temporary file that holds it.
 * References inside a bundle, references to other bundles and damaged files are checked on the
 * loaded copies. OpenBundles keeps several bundles open and destroys their assets at the end of
 * the test. Background work advances only while StepUntil runs frames, so such tests wait through
 * it.
 */
using System.IO.Compression;
using System.Numerics;
using Engine.Generated;
using Engine.Tests.Scene;

namespace Engine.Tests.Assets;

public sealed class BundleTests : WorldTest
{
    /// <summary>
    /// xUnit creates a new instance for each test, so these registrations run again before each
    /// one.
    /// </summary>
    public BundleTests()
    {
        AssetKind.Register(EngineAssets.All);
        ComponentKind.Register(EngineComponents.All);
        ComponentKind.Register(EngineTestsComponents.All);
    }

    [Fact]
    public void A_loaded_template_has_its_references_to_itself_and_to_other_bundles()
    {
        var texture = new Texture(2, 1, [1, 2, 3, 4, 5, 6, 7, 8]) { Name = "atlas" };
        var sprite = new Sprite(texture) { Name = "button" };
        // The sprite is not among the assets of the second bundle, so Pack stores it there as
        // "ui/atlas#button". That resolves only because this bundle has that address and is opened
        // first.
        var atlas = Pack("ui/atlas", sprite, texture);

        var panel = new SceneObject("panel") { Layer = 5, LocalPosition = new Vector3(1, 2, 3) };
        panel.Add<UiRect>().SizeOffset = new Vector2(30, 40);
        var holder = panel.Add<Holder>();
        holder.Hand = new SceneObject("hand", panel);
        holder.Parts = [holder.Hand, panel];
        holder.Picture = sprite;
        holder.Record = new Settings { Label = "标签" };
        var templates = Pack("prefab/panel", new Template(panel) { Name = "panel" });

        using var open = new OpenBundles(atlas, templates);
        var copy = ((Template)open[1].LoadAll()[0]).Copy();
        var twin = copy.Get<Holder>()!;
        Assert.Equal((5, new Vector2(30, 40)), (copy.Layer, copy.Rect!.Size));
        Assert.Equal(new Vector3(1, 2, 3), copy.Position);
        // Parts named the template's own objects; in the copy they must point to the copy's child
        // and root instead.
        Assert.Equal([copy.Child(0), copy], twin.Parts!);
        Assert.Equal("标签", twin.Record!.Label);
        Assert.Same(open[0].Load("button"), twin.Picture);
        Assert.Equal(texture.Pixels!, twin.Picture!.Texture.Pixels!);
    }

    [Fact]
    public void A_loaded_panel_shares_the_render_texture_with_its_camera()
    {
        var picture = new RenderTexture(30, 40) { Name = "model", HasSmoothEdges = true };
        var panel = new SceneObject("panel");
        panel.Add<Camera>().Target = picture;
        panel.Add<UiRawImage>().Picture = picture;

        // The texture is packed beside the template, since Pack would otherwise write it as a
        // reference into "ui/atlas", which is not open here.
        using var open = new OpenBundles(Pack("prefab/panel", new Template(panel) { Name = "panel" }, picture));
        var copy = ((Template)open[0].LoadAll()[0]).Copy();
        var target = copy.Get<Camera>()!.Target!;
        Assert.Same(target, copy.Get<UiRawImage>()!.Picture);
        Assert.Equal((30, 40, true, true), (target.Width, target.Height, target.HasDepth, target.HasSmoothEdges));
    }

    [Fact]
    public void A_loaded_material_has_its_shader_keywords_and_values()
    {
        var shader = new Shader("Cloth", "keyword WET\n[pass]\n[vertex]\n[fragment]\n");
        var cloth = new Texture(1, 1, [1, 2, 3, 4]) { Name = "cloth" };
        var material = new Material(shader)
        {
            Name = "robe",
            MainTexture = cloth,
            MainTextureOffset = new Vector2(0.5f, 0.25f),
            Queue = 2600,
        };
        material.Set("_Gloss", 0.75f);
        material.SetKeyword("WET", true);

        // The shader has to lie in "ui/atlas", the address that Pack gives to references that
        // leave a bundle; the cloth travels with its material.
        using var open = new OpenBundles(Pack("ui/atlas", shader), Pack("robe", material, cloth));
        var copy = (Material)open[1].LoadAll()[0];
        Assert.Same(open[0].Load("Cloth"), copy.Shader);
        Assert.Equal((2600, 0.75f, true), (copy.Queue, copy.GetFloat("_Gloss"), copy.HasKeyword("WET")));
        Assert.Equal((cloth.Pixels![0], Vector2.One, new Vector2(0.5f, 0.25f)),
            (copy.MainTexture!.Pixels![0], copy.MainTextureScale, copy.MainTextureOffset));
    }

    [Fact]
    public void A_bundle_can_be_loaded_at_once_while_another_loads_in_the_background()
    {
        var file = Path.GetTempFileName();
        File.WriteAllBytes(file, Pack("a", new BytesAsset("one", [1]), new BytesAsset("two", [2])));
        var opening = Bundle.OpenInBackground(file);
        // This bundle is opened and loaded directly, before any frame is stepped for the one that
        // is opening in the background.
        using var open = new OpenBundles(Pack("b", new BytesAsset("main", [3])));
        Assert.Equal([3], ((BytesAsset)open[0].LoadAll()[0]).Bytes);
        StepUntil(() => opening.IsDone);
        var loading = opening.Bundle!.LoadAllInBackground();
        Assert.False(loading.IsDone);
        StepUntil(() => loading.IsDone);
        Assert.Equal(["one", "two"], loading.Assets.Select(a => a.Name));
        opening.Bundle.Close(destroyAssets: true);
        Assert.All(loading.Assets, a => Assert.False(a.Exists()));
        File.Delete(file);
    }

    /// <summary>
    /// Tries a bundle with every single bit flipped and with every shorter length. Each try must
    /// either throw InvalidDataException or load only assets that equal the packed ones, with one
    /// logged error for each asset that is missing.
    /// </summary>
    [Fact]
    public void Only_the_undamaged_assets_of_a_damaged_file_are_loaded()
    {
        var pixels = Enumerable.Range(0, 64).Select(static i => (byte)i).ToArray();
        var good = Pack("a", new Texture(4, 4, pixels) { Name = "t" }, new BytesAsset("b", [1, 2, 3]));
        var (whole, broken, partly) = (0, 0, 0);
        // Eight flips and one cut for each byte: with 100 bytes, i from 0 to 799 flips bits and i
        // from 800 to 899 cuts the file to 0 to 99 bytes. For i = 13, bit 5 of byte 1 is flipped.
        for (var i = 0; i < good.Length * 9; i++)
        {
            var bad = (byte[])good.Clone();
            // First each bit is flipped, then the file is cut to each length.
            if (i < good.Length * 8) bad[i / 8] ^= (byte)(1 << i % 8);
            else Array.Resize(ref bad, i - good.Length * 8);
            // The log grows over the whole loop, so only the difference belongs to this try.
            var errors = LoggedErrors.Count();
            try
            {
                var bundle = Bundle.Open(bad);
                var assets = bundle.LoadAll();
                Assert.Equal(2 - assets.Length, LoggedErrors.Count() - errors);
                Assert.All(assets, a => Assert.True(a is BytesAsset { Name: "b", Bytes: [1, 2, 3] }
                    || (a is Texture { Name: "t" } t && t.Pixels.AsSpan().SequenceEqual(pixels))));
                bundle.Close(destroyAssets: true);
                if (assets.Length < 2) partly++;
                else whole++;
            }
            catch (InvalidDataException)
            {
                broken++;
            }
        }
        // Guards against a test that passes for the wrong reason: both kinds of damage must occur
        // often, and fewer than 50 changes may go unnoticed. Those still passed the comparison of
        // contents above.
        Assert.True(broken > good.Length && partly > good.Length && whole < 50, $"{whole} {partly} {broken}");
    }

    [Fact]
    public void An_invalid_directory_makes_a_file_damaged_even_if_its_checksum_is_right()
    {
        var packed = new MemoryStream();
        // The packer must be disposed before the bytes are read, because only then does it write
        // the rest of the data and the zlib checksum.
        using (var packer = new ZLibStream(packed, CompressionMode.Compress)) packer.Write([255, 255, 255, 255, 255, 255]);
        var head = Pack("a").AsSpan(0, 4).ToArray();
        var body = packed.ToArray();
        // An empty bundle lends its first 4 bytes. The two lengths follow: 6 for the unpacked
        // bytes written above, then the size of the packed ones. So unpacking succeeds and only
        // the directory's content is invalid.
        byte[] file = [.. head, .. BitConverter.GetBytes(6), .. BitConverter.GetBytes(body.Length), .. body];
        Assert.Throws<InvalidDataException>(() => Bundle.Open(file));
    }

    [Fact]
    public void Opening_a_damaged_file_in_the_background_ends_and_reports_the_damage()
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, "no bundle");
        var opening = Bundle.OpenInBackground(file);
        StepUntil(() => opening.IsDone);
        Assert.Null(opening.Bundle);
        Assert.NotNull(opening.Failure);

        var bytes = Pack("a", new BytesAsset("one", [1, 2, 3]), new BytesAsset("two", [4]));
        // Changes one bit close to the end, which damages the second asset but leaves the
        // directory and the first asset readable.
        bytes[^2] ^= 1;
        File.WriteAllBytes(file, bytes);
        opening = Bundle.OpenInBackground(file);
        StepUntil(() => opening.IsDone);
        Assert.Equal(["one"], opening.Bundle!.LoadAll().Select(static a => a.Name));
        // The log covers the whole test, so a single entry also shows that the failed opening
        // above logged nothing.
        Assert.Single(LoggedErrors);
        opening.Bundle.Close(destroyAssets: true);
        File.Delete(file);
    }

    [Fact]
    public void A_bundle_that_is_open_twice_can_be_closed_one_copy_at_a_time()
    {
        var file = Pack("ui/atlas", new BytesAsset("main", [1]));
        var (first, second) = (Bundle.Open(file), Bundle.Open(file));
        // While both copies are open, the one opened last answers the lookup; once it is closed,
        // the lookup falls back to the first.
        Assert.Same(second.Load("main"), Bundle.FindLoaded("ui/atlas#main"));
        second.Close(destroyAssets: true);
        Assert.Same(first.Load("main"), Bundle.FindLoaded("ui/atlas#main"));
        first.Close(destroyAssets: true);
        Assert.Null(Bundle.FindLoaded("ui/atlas#main"));
    }

    [Fact]
    public void Templates_may_refer_to_each_other()
    {
        // Both templates must exist before either can refer to the other, so the links are set
        // after they are made.
        var (one, two) = (Make("one"), Make("two"));
        (one.Root.Get<TemplateLink>()!.Other, two.Root.Get<TemplateLink>()!.Other) = (two, one);
        using var open = new OpenBundles(Pack("a", one, two));
        var loaded = open[0].LoadAll();
        Assert.Same(loaded[1], ((Template)loaded[0]).Root.Get<TemplateLink>()!.Other);
        Assert.Same(loaded[0], ((Template)loaded[1]).Root.Get<TemplateLink>()!.Other);

        static Template Make(string name)
        {
            var root = SceneObject.CreateStored(name);
            root.Add<TemplateLink>();
            return new Template(root) { Name = name };
        }
    }

    [Fact]
    public void A_sweep_frees_unused_assets_of_closed_bundles()
    {
        // The asset that must survive is held by an ordinary reference, which the check after the
        // sweep still needs; the other has only a weak one.
        var (used, unused) = LoadAndClose();
        Bundle.SweepUnused();
        Assert.Same(used, Bundle.FindLoaded("a#used"));
        Assert.False(unused.TryGetTarget(out _));
    }

    /// <summary>
    /// Were this inlined, the bundle and the array could stay reachable from the test's own frame
    /// and keep the unused asset alive.
    /// </summary>
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private static (Asset Used, WeakReference<Asset> Unused) LoadAndClose()
    {
        var bundle = Bundle.Open(Pack("a", new BytesAsset("used", [1]), new BytesAsset("unused", [2])));
        var assets = bundle.LoadAll();
        bundle.Close(destroyAssets: false);
        return (assets[0], new WeakReference<Asset>(assets[1]));
    }

    /// <summary>
    /// Writes the assets in the given order, which is also the order LoadAll returns. An asset that
    /// they refer to but that is not among them is named as part of "ui/atlas", so a test must pack
    /// it under that address.
    /// </summary>
    private static byte[] Pack(string address, params Asset[] assets)
    {
        var stream = new MemoryStream();
        BundleFile.Write(stream, address, assets, static other => "ui/atlas#" + other.Name);
        return stream.ToArray();
    }

    /// <summary>
    /// Runs up to 2000 frames with a pause of at least 1 ms after each, so that background threads
    /// get time. The condition is checked once more at the end, so running out of frames fails the
    /// test instead of hanging it.
    /// </summary>
    private static void StepUntil(Func<bool> condition)
    {
        for (var i = 0; i < 2000 && !condition(); i++)
        {
            StepFrames(1);
            Thread.Sleep(1);
        }
        Assert.True(condition());
    }

    private sealed class OpenBundles(params byte[][] files) : IDisposable
    {
        /// <summary>
        /// Opened in the order given, so a bundle that others refer to comes first.
        /// </summary>
        private readonly Bundle[] bundles = Array.ConvertAll(files, Bundle.Open);

        public Bundle this[int index] => bundles[index];

        public void Dispose() => Array.ForEach(bundles, static b => b.Close(destroyAssets: true));
    }
}
