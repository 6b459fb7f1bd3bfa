/*
 * Renders the opening movie picture by picture and returns the encoded file. Make builds the town,
 * figures and overlays once; then, for each picture, Actors and LensAt work out poses and camera
 * from the time alone, and the finished image goes to the Encoder. No state is carried from one
 * picture to the next except the encoder's input, which must come in order.
 */
using System.Numerics;
using Engine;
using Pack.Art.Figures;
using Pack.Art.Interface;
using Pack.Art.Maps;
using Pack.Art.Painting;
using Pack.Art.Sounds;
using Pack.Art.Studio;

namespace Pack.Art.Movies;

/// <summary>The opening movie: over the lake to the town at dawn, while the swordsman and the fox walk home.</summary>
internal static class OpeningMovie
{
    /// <summary>
    /// With 6.5 seconds this gives 130 pictures, the last at 6.45 s. The sound is made for the same
    /// Seconds, so both keep the same length.
    /// </summary>
    private const int Width = 960, Height = 540, PicturesPerSecond = 20;
    private const float Seconds = 6.5f;

    public static byte[] Make()
    {
        using var encoder = new Encoder(Width, Height, PicturesPerSecond, Tunes.Opening(Seconds), Tunes.Rate);
        var letters = new Picture(Width, Height).WriteName(Width / 2f, 122, 95);
        var dark = new Picture(Width, Height).Fill(Shape.Box(-1, -1, Width + 2, Height + 2), Ink.Deep);
        var stage = new Stage(Daytime.Dawn) { WaterLevel = TownMap.WaterLevel }.Add(TownMap.BuildDry());
        var (hero, fox, crane) = (HeroArt.Make(), FoxArt.Make(), CraneArt.Make());
        for (var i = 0; i < Seconds * PicturesPerSecond; i++)
        {
            var time = (float)i / PicturesPerSecond;
            stage.Move(Actors(hero, fox, crane, time));
            var picture = stage.Shoot(LensAt(time), Width, Height).Shine(0.5f).Vignette(0.3f);
            // The name goes on after the shine and vignette, which leave it untouched, but before
            // the dark sheet, so that it fades out with the scene.
            picture.Place(letters, 0, 0, Motions.Between(time, 3.8f, 5));
            encoder.Add(picture.Place(dark, 0, 0,
                1 - Motions.Between(time, 0, 0.6f) + Motions.Between(time, Seconds - 0.4f, Seconds)).ToBytes());
        }
        return encoder.Finish();
    }

    /// <summary>The camera moves low over the water first, then up and to the gate.</summary>
    private static Lens LensAt(float time)
    {
        // The extra 0.4 s keeps the share below 1, so the camera is still moving when the movie
        // ends.
        var share = Motions.Smooth(time / (Seconds + 0.4f));
        var eye = Vector3.Lerp(new Vector3(25, 0.9f, -27), new Vector3(9.5f, 5.4f, -15), share)
            + new Vector3(0, 0.8f * MathF.Sin(share * MathF.PI), 0);
        return new Lens(eye, Vector3.Lerp(new Vector3(-4, -38, 0), new Vector3(4, -16, 0), share), 48);
    }

    private static IEnumerable<SceneObject> Actors(Figure hero, Figure fox, Figure crane, float time)
    {
        // The step of -0.5 in x and 1.4 in z per second points to about 340 degrees, the yaw used
        // below. Change them together, or the walkers slide sideways.
        var way = new Vector3(4.4f - time * 0.5f, 0, -1.9f + time * 1.4f);
        yield return Posed.Take(hero, "Run", time / 0.62f % 1, way, 340, 1001, 1101, 1301);
        yield return Posed.Take(fox, "Run", time / 0.67f % 1, way + new Vector3(1.2f, 0, -0.7f), 340);
        for (var i = 0; i < 5; i++)
        {
            // Crane 2 leads, and each place away from it is 1.6 further back, which makes a V.
            // Adding i shifts the bobbing, and i * 0.23 the wing beat, so they don't move in step.
            var place = new Vector3(-15 + time * 7 - MathF.Abs(i - 2) * 1.6f, 9 + 0.3f * MathF.Sin(time * 2 + i),
                12 + (i - 2) * 1.7f);
            yield return Posed.Take(crane, "Idle", (time * 1.1f + i * 0.23f) % 1, place, 84);
        }
    }
}
