/*
 * Sorts the effect ids, cuts them into sheets of six and offers a scene for each sheet. Build
 * copies every effect once per age and leaves the copies inactive; a Start component for each copy
 * counts steps and wakes it so that all columns reach their ages at the same step.
 */
using Pack.Art.Effects;

namespace Tours.Scenes;

/// <summary>
/// The game's own effects, a row for each: on the left it has just begun, on the right it is nearly a second old.
/// </summary>
internal static class EffectSheet
{
    /// <summary>
    /// Every age must stay below PictureFrame, or Start would wait for a step that never comes.
    /// </summary>
    private const int Rows = 6, PictureFrame = 60;
    private static readonly int[] Ages = [3, 7, 12, 20, 32, 52];

    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
        EffectArt.All.Keys.Order().Chunk(Rows).Select(static (ids, i) => KeyValuePair.Create($"effects-{i}", () => Build(ids)));

    private static void Build(int[] ids)
    {
        SampleGame.Open();
        TestScenes.AddGround(24);
        TestScenes.AddCamera(new Vector3(0, 0, 0.5f), 70, 38).FieldOfView = 15;
        Daylight.Current!.HasFog = false;
        for (var row = 0; row < ids.Length; row++)
        {
            for (var column = 0; column < Ages.Length; column++)
            {
                // Centres the columns: six ages put the first at x -2.5 * 5.4 = -13.5 and the last
                // at 13.5.
                var place = new Vector3((column - (Ages.Length - 1) / 2f) * 5.4f, 0, (2.3f - row) * 4.3f);
                var effect = SampleGame.Load<Template>($"prefab/effect/{ids[row]}").Copy();
                effect.Position = place + new Vector3(0, 0.9f, 0);
                effect.Active = false;
                // Start sits on its own object, apart from the inactive effect. Age 3 waits for
                // step 57, age 52 for step 8.
                var start = new SceneObject($"{ids[row]}").Add<Start>();
                (start.Effect, start.After) = (effect, PictureFrame - Ages[column]);
            }
        }
    }

    private sealed class Start : Component
    {
        private int frames;

        public SceneObject Effect { get; set; } = null!;

        public int After { get; set; }

        protected override void OnStep()
        {
            if (++frames == After) Effect.Active = true;
        }
    }
}
