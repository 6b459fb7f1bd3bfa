/*
 * Drives the camera through gliding, shaking, flying and circling, and checks that the hero stays
 * near the middle of the picture. Each tour sets a camera mode and lets Look step the world, take
 * a picture and return the hero's place in it. The places are gathered first and checked by
 * AssertSeen after the visit, so a bad one does not cut the series of pictures short.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>However the camera moves, the hero stays in the picture.</summary>
public class CameraTours
{
    private static readonly float[] Near = [1, 1, 1, 1, 1, 1.4f, 0, 35, 6, 12, 120, 2, 5, 2, 3, 3];

    private static CameraSmoothManager Cameras => CameraSmoothManager.Instance;

    private static SceneObject Hero => World.Find("Hero")!;

    [Fact]
    public void The_camera_glides_to_another_view_and_shakes()
    {
        var places = SceneHost.Visit("town", static () =>
        {
            Cameras.SetCameraFollow(Near);
            var places = new List<Vector3>();
            for (var i = 0; i < 4; i++) places.Add(Look($"camera-glide{i}", 20));
            Cameras.SetCameraShake(new Vector3(0.4f), 1, 15);
            for (var i = 0; i < 2; i++) places.Add(Look($"camera-shake{i}", 3));
            return places;
        });
        AssertSeen(places, 0.2f);
    }

    [Fact]
    public void The_camera_follows_through_the_air_along_its_anchors()
    {
        // Three rows of nine numbers. A row begins with the point that the hero passes, which is
        // why the offsets below are 0, 9 and 18.
        float[] anchors =
        [
            0, 0, 2, 1, 0, 45, 12, 40, 0,
            0, 6, 8, 1, 0, 55, 9, 10, 60,
            -14, 12, 14, 1, 0, 65, 14, 50, 130,
        ];
        var places = SceneHost.Visit("town", () =>
        {
            Cameras.SetCameraFollowInAir([.. SurroundingsScene.View, .. anchors]);
            var places = new List<Vector3>();
            for (var i = 0; i < 6; i++)
            {
                // share covers two legs, from 0 to 2 in steps of 0.4. At i = 3 it is 1.2, so the
                // hero stands a fifth along the second leg, at (-2.8, 7.2, 9.2).
                var share = i / 5f * 2;
                var (from, to) = share < 1 ? (0, 9) : (9, 18);
                var (start, end) = (new Vector3(anchors.AsSpan(from)), new Vector3(anchors.AsSpan(to)));
                Hero.Position = Vector3.Lerp(start, end, share < 1 ? share : share - 1);
                places.Add(Look($"camera-air{i}", 60));
            }
            return places;
        });
        AssertSeen(places, 0.25f);
    }

    [Fact]
    public void After_a_kill_the_camera_circles_around_the_target_and_returns()
    {
        var places = SceneHost.Visit("court", static () =>
        {
            Cameras.SetCameraFocusKill(Hero, 3, 4, 1.5f, 1, 0.5f, 2, 12, new Vector2(0.5f), null);
            var places = new List<Vector3>();
            for (var i = 0; i < 7; i++) places.Add(Look($"camera-kill{i}", 34));
            for (var i = 0; i < 120; i++) World.StepUnseen();
            Cameras.SetCameraFollow(SurroundingsScene.View);
            places.Add(Look("camera-kill7", 90));
            return places;
        });
        AssertSeen(places, 0.2f);
    }

    /// <summary>Where on the picture the hero's chest is after some frames.</summary>
    private static Vector3 Look(string name, int frames)
    {
        // Starts at 1 because the picture takes the last of the frames.
        for (var i = 1; i < frames; i++) World.StepUnseen();
        SceneHost.Picture(name, 1);
        return Camera.Main!.WorldToViewport(Hero.Position + Vector3.UnitY);
    }

    /// <summary>
    /// Viewport places have their middle at 0.5, so a reach of 0.2 allows 0.3 to 0.7. Z has to be
    /// above 0 because a point behind the camera could also land near the middle.
    /// </summary>
    private static void AssertSeen(List<Vector3> places, float reach) => Assert.All(places, place =>
        Assert.True(place.Z > 0 && MathF.Abs(place.X - 0.5f) < reach && MathF.Abs(place.Y - 0.5f) < reach, place.ToString()));
}
