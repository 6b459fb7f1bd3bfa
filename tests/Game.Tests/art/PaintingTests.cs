/*
 * Draws pictures, an atlas and small scenes and reads single pixels back. The first two tests look
 * at the bytes of a texture through `PixelAt`. The last two let a `Stage` shoot boxes and compare
 * colours at chosen spots. There the camera, the boxes and the pixels depend on each other, so
 * whoever moves one has to work out the others again.
 */
using Pack.Art.Painting;
using Pack.Art.Studio;
using Shape = Pack.Art.Painting.Shape;

namespace Game.Tests.Art;

public sealed class PaintingTests
{
    [Fact]
    public void An_atlas_hands_out_every_picture_whole_and_with_a_rim_of_its_own_colour()
    {
        var random = new Random(3);
        var atlas = new Atlas("test");
        var colors = new Dictionary<string, Color>();
        for (var i = 0; i < 60; i++)
        {
            var (width, height) = (random.Next(4, 300), random.Next(4, 90));
            // The blue part grows with i, so no two pictures share a colour and a neighbour's
            // pixel would stand out.
            var color = colors["p" + i] = new Color(random.Next(256) / 255f, random.Next(256) / 255f, i / 255f);
            // The box reaches beyond the picture on all sides, so that the pixels at its edge are
            // fully covered.
            atlas.Add("p" + i, new Picture(width, height).Fill(Shape.Box(-2, -2, width + 4, height + 4), color));
        }
        var made = atlas.Make().ToArray();
        var texture = Assert.IsType<Texture>(made[0]);
        foreach (var sprite in made.OfType<Sprite>())
        {
            var expected = colors[sprite.Name].ToBytes();
            // The loops include the rim: a picture 10 pixels wide is checked over 12 columns, from
            // -1 to 10.
            for (var y = -1; y <= sprite.Size.Y; y++)
                for (var x = -1; x <= sprite.Size.X; x++)
                    Assert.Equal(expected, PixelAt(texture, (int)sprite.Corner.X + x, (int)sprite.Corner.Y + y));
        }
    }

    [Fact]
    public void Clear_pixels_at_an_edge_have_the_colour_of_the_edge()
    {
        // The box ends at -2 + 4 = 2, so it covers pixels 0 and 1.
        var texture = new Picture(6, 1).Fill(Shape.Box(-2, -2, 4, 6), new Color(1, 0.2f, 0)).ToTexture("edge");
        Assert.Equal(new Color(1, 0.2f, 0).ToBytes(), PixelAt(texture, 1, 0));
        // Smooth scaling mixes neighbouring pixels, so the clear one beside the edge carries the
        // colour with an alpha of 0. Pixel 4 is too far away to get any.
        Assert.Equal(new Color(1, 0.2f, 0, 0).ToBytes(), PixelAt(texture, 2, 0));
        Assert.Equal(0u, PixelAt(texture, 4, 0));
    }

    [Fact]
    public void Still_water_mirrors_what_stands_above_it_and_hides_what_lies_below()
    {
        var mesh = new MeshBuilder { Color = new Color(1, 0.1f, 0.1f) }.Box(new Vector3(0, 1, 0), new Vector3(1, 1, 1)).Build();
        // If this box were mirrored too, it would show above the water.
        var sunken = new MeshBuilder { Color = new Color(0.1f, 1, 0.1f) }
            .Box(new Vector3(2, -1, 0), new Vector3(1, 1, 1)).Build();
        var root = SceneObject.CreateStored("root");
        foreach (var part in new[] { mesh, sunken }) new SceneObject("part", root).Add<MeshRenderer>().Mesh = part;
        var picture = new Stage(Daytime.Afternoon) { WaterLevel = 0 }.Add(root)
            .Shoot(new Lens(new Vector3(0, 0.2f, -8), Vector3.Zero, 45), 200, 200);
        // A unit at the boxes is 30 pixels long. The middle of the picture is at the height of the camera.
        var (box, mirrored, beside, overSunken) = (picture[100, 76], picture[100, 136], picture[60, 136], picture[160, 76]);
        Assert.True(box.X > box.Y * 3, box.ToString());
        Assert.True(mirrored.X > mirrored.Y * 1.3f && mirrored.X < box.X, mirrored.ToString());
        Assert.True(beside.X < beside.Z && overSunken.Y < overSunken.Z, $"{beside} {overSunken}");
    }

    [Fact]
    public void A_figure_alone_throws_no_shadow_on_itself()
    {
        // The sleeve hangs between the sun and the body, but above the line from the camera to the
        // pixel that is read.
        var (body, sleeve) = (new MeshBuilder().Box(Vector3.Zero, Vector3.One).Build(),
            new MeshBuilder().Box(new Vector3(-2, 2, -2), new Vector3(3, 2, 1)).Build());
        var lens = new Lens(new Vector3(0, 0, -8), Vector3.Zero, 45);
        var light = Daytime.Afternoon with { SunAngles = new Vector3(45, 45, 0) };
        Assert.Equal(Shoot(hasSky: false, body), Shoot(hasSky: false, body, sleeve));
        // The same sleeve darkens the pixel once there is a sky, which shows that the equality
        // above is not due to a sleeve that misses the light.
        Assert.True(Shoot(hasSky: true, body, sleeve).X < Shoot(hasSky: true, body).X - 0.1f);

        Vector4 Shoot(bool hasSky, params Mesh[] meshes)
        {
            var root = SceneObject.CreateStored("root");
            foreach (var mesh in meshes) new SceneObject("part", root).Add<MeshRenderer>().Mesh = mesh;
            return new Stage(light).Add(root).Shoot(lens, 100, 100, hasSky: hasSky)[50, 50];
        }
    }

    /// <summary>The coordinates begin at the lower left, as those of sprites do.</summary>
    private static uint PixelAt(Texture texture, int x, int y) =>
        BitConverter.ToUInt32(texture.Pixels!, ((texture.Height - 1 - y) * texture.Width + x) * 4);
}
