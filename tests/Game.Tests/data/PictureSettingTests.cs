/*
 * Exercises SpriteManager and TextureManager against a small package and a table of icons, both
 * filled before SpriteManager is made. After the steps of a test, Held and HeldTexture read the
 * reference count from ResourceManager, which is -1 for a bundle that is not loaded. Setting
 * another picture releases the former one at once, while the pictures of destroyed elements are
 * released later, at the latest by Clear in these tests.
 */
using Pack.Tables;

namespace Game.Tests.Data;

/// <summary>An element that shows a picture keeps the picture's bundle loaded.</summary>
public sealed class PictureSettingTests : GameTest
{
    private readonly PackageFolder package = new();
    private readonly SpriteManager sprites;
    private readonly TextureManager textures = new();
    private readonly UiImage image;

    public PictureSettingTests()
    {
        // Two entries lead to nothing in different ways: "lost" names an atlas that exists but has
        // no such sprite, and "unpacked" names an atlas that the package does not have.
        SetTable<ConfigSerDataIcon>(
            new() { key = "sword", Icon = "sword", Atlas = "item" }, new() { key = "tea", Icon = "tea", Atlas = "item" },
            new() { key = "smile", Icon = "smile", Atlas = "emoji" }, new() { key = "lost", Icon = "lost", Atlas = "emoji" },
            new() { key = "unpacked", Icon = "unpacked", Atlas = "nowhere" });
        AddAtlas("item", ("sword", 6), ("tea", 8));
        AddAtlas("emoji", ("smile", 4));
        package.Add("ui/dawn.bdlpack", new Texture(2, 2, new byte[16]) { Name = "dawn" })
            .Add("ui/rendertexture.bdlpack", new Texture(1, 1, new byte[4]) { Name = "empty" });
        sprites = new SpriteManager();
        image = new SceneObject("image").Add<UiImage>();
    }

    public override void Dispose()
    {
        base.Dispose();
        package.Dispose();
    }

    [Fact]
    public void An_image_keeps_the_atlas_of_its_sprite_loaded_until_it_is_destroyed()
    {
        sprites.SetImage1(image, "sword");
        sprites.SetImage(image, "tea", isNativeSize: true);
        // Both sprites are in one atlas and one image counts once, so the count is 1 and not 2.
        // The size 8 by 2 is that of the sprite "tea".
        Assert.Equal(("tea", new(8, 2), 1), (image.Sprite!.Name, image.Rect.Size, Held("item")));
        Assert.False(image.Sprite.Texture.IsDestroyed);

        sprites.SetImage1(image, "smile");
        // The old atlas goes as soon as the image shows a sprite of another one, without a call of
        // Clear.
        Assert.Equal((-1, 1), (Held("item"), Held("emoji")));

        // An inactive image may be shown again, so Clear must leave its atlas loaded; only after
        // Destroy may it go.
        image.Object.Active = false;
        sprites.Clear();
        Assert.Equal(1, Held("emoji"));
        image.Object.Destroy();
        sprites.Clear();
        sprites.Clear();
        Assert.Equal(-1, Held("emoji"));
        Assert.Empty(LoggedErrors);
    }

    /// <summary>A long chat shows thousands of faces, one after another.</summary>
    [Fact]
    public void Destroyed_images_are_forgotten_before_the_scene_ends()
    {
        for (var i = 0; i < 2000; i++)
        {
            var face = new SceneObject("face").Add<UiImage>();
            sprites.SetImage1(face, "smile");
            face.Object.Destroy();
        }
        // Each image counts for itself, so the count would be 2000 here if nothing were released.
        // At most 300 means that destroyed images are let go while new ones are still being set.
        Assert.InRange(Held("emoji"), 1, 300);
        sprites.Clear();
        Assert.Equal(-1, Held("emoji"));
    }

    [Fact]
    public void Missing_pictures_are_logged()
    {
        sprites.SetImage1(image, "sword");
        sprites.SetImage1(image, "");
        sprites.SetImage1(null, "sword");
        sprites.SetImage1(image, "nowhere");
        // An empty name, a missing image and an unknown key all leave the sprite and the count as
        // they were, but only the unknown key is logged.
        Assert.Equal(("sword", 1), (image.Sprite?.Name, Held("item")));
        sprites.SetImage1(image, "lost");
        // "lost" is in the table, so its atlas is loaded and counted before the sprite turns out
        // to be missing.
        Assert.Equal((null, 1), (image.Sprite, Held("emoji")));
        sprites.SetImage1(image, "smile");
        sprites.SetImage1(image, "unpacked");
        Assert.Null(image.Sprite);
        var picture = new SceneObject("picture").Add<UiRawImage>();
        textures.SetTexture(picture, "UI/Dawn");
        textures.SetTexture(picture, "UI/Unpacked");
        Assert.Null(picture.Picture);
        // Assert.Collection wants exactly these four lines in this order, so a call that logs too
        // much fails here as well.
        Assert.Collection(LoggedErrors, static line => Assert.EndsWith("can not to get alts for nowhere", line),
            static line => Assert.EndsWith("================*******ASSET NULL*******UI/Sprites/emoji:::::lost", line),
            static line => Assert.EndsWith("ui/sprites/nowhere.bdlpack", line),
            static line => Assert.EndsWith("ui/unpacked.bdlpack", line));
    }

    /// <summary>
    /// The size is asked for twice, yet the atlas of "tea" is counted once. An unknown or empty
    /// name gives 0, loads no atlas and logs nothing, whereas SetImage1 logs an unknown key.
    /// </summary>
    [Theory]
    [InlineData("tea", 8, 1)]
    [InlineData("nowhere", 0, -1)]
    [InlineData("", 0, -1)]
    public void The_size_of_a_sprite_is_read_once(string sprite, float width, int held)
    {
        Assert.Equal(width, sprites.GetSpriteSize(sprite).X);
        Assert.Equal(width, sprites.GetSpriteSize(sprite).X);
        Assert.Equal(held, Held("item"));
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void Hidden_elements_lose_their_textures()
    {
        var panel = new SceneObject("panel");
        var picture = new SceneObject("picture", panel).Add<UiRawImage>();
        var poster = new SceneObject("poster").Add<MeshRenderer>();
        var shared = poster.SharedMaterial = new Material();
        textures.SetRenderTexture(picture);
        // This replaces the render texture on the same element and so releases it, hence -1 below.
        // The 2 for Dawn is one count for the picture and one for the poster.
        textures.SetTexture(picture, "UI/Dawn");
        textures.SetMeshRendererTexture(poster, "UI/Dawn");
        Assert.Equal((2, -1), (HeldTexture("UI/Dawn"), HeldTexture("UI/RenderTexture")));
        // The renderer shows the texture through a material of its own: `shared` keeps an empty
        // MainTexture, so other users of that material are not changed.
        Assert.Equal(("dawn", "dawn", null),
            (picture.Picture?.Name, poster.SharedMaterial?.MainTexture?.Name, shared.MainTexture));

        // Hiding the parent is enough for the picture to lose its texture at Clear. The poster is
        // still visible and keeps the remaining count.
        panel.Active = false;
        textures.Clear();
        textures.Clear();
        Assert.Equal(1, HeldTexture("UI/Dawn"));
        poster.Object.Destroy();
        textures.Clear();
        Assert.Equal(-1, HeldTexture("UI/Dawn"));
        Assert.Empty(LoggedErrors);
    }

    private static int Held(string atlas) =>
        ResourceManager.Instance.GetAssetReferencedCount(AssetType.UISprite, "UI/Sprites/" + atlas);

    private static int HeldTexture(string path) => ResourceManager.Instance.GetAssetReferencedCount(AssetType.UITexture, path);

    private void AddAtlas(string name, params (string Name, int Width)[] pictures)
    {
        // 8 by 8 pixels at four bytes each make 256 bytes. The sprites are at most 8 wide and so
        // fit into the texture.
        var texture = new Texture(8, 8, new byte[256]) { Name = name };
        package.Add($"ui/sprites/{name}.bdlpack",
            [texture, .. pictures.Select(p => new Sprite(texture, Vector2.Zero, new Vector2(p.Width, 2)) { Name = p.Name })]);
    }
}
