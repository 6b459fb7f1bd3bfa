/*
 * Turns each row of a table into a scene that shows one model in a grid. Each action gets a row of
 * figures, and each figure is frozen at a later moment of that action. Distances and the camera
 * grow with the model's size, so that small and large models fill the picture alike.
 */
using MORV.AvatarExt;

namespace Tours.Scenes;

/// <summary>
/// Moments of a figure's motions side by side: a row for each motion, from its beginning on the left to its end.
/// </summary>
internal static class PoseScene
{
    private const int Moments = 8;

    /// <summary>
    /// The name becomes part of the scene's key, so it must be unique. Four actions fill a sheet:
    /// the rows are centred for that number, and a fifth would lie outside the balanced grid.
    /// </summary>
    private static readonly (string Name, int Model, float Size, int[] Skins, string[] Actions)[] Sheets =
    [
        ("hero-attacks", 1001, 1.8f, [1001, 1101], ["Attack1", "Attack2", "Attack3", "Skill1_1"]),
        ("hero-moves", 1001, 1.8f, [1001, 1101], ["Idle", "Run", "Roll", "Skill3_1"]),
        ("hero-falls", 1001, 1.8f, [1001, 1101], ["Hit_Back", "Hit_Air", "Die", "Recovery_Lie"]),
        ("hero-town", 1001, 1.8f, [1001, 1101], ["Fun1", "Fun2", "Sit", "Dizzy"]),
        ("hero-talk", 1001, 1.8f, [1001, 1101], ["Fun2", "Story1", "Open", "Show1"]),
        ("hero-dash", 1001, 1.8f, [1001, 1101], ["Skill5_1", "Skill6_1", "Skill7_1", "Skill8_1"]),
        ("people", 4004, 1.8f, [], ["Idle", "Fun1", "Fun2", "Failure"]),
        ("watch", 4005, 1.8f, [], ["Idle", "Run", "Story2", "Sit"]),
        ("hero-skills", 1001, 1.8f, [1001, 1101], ["Skill2_1", "Skill4_1", "Born", "Victory"]),
        ("mage-attacks", 1001, 1.8f, [1003, 1102], ["Attack1", "Attack2", "Attack3", "Skill4_1"]),
        ("mage-moves", 1001, 1.8f, [1003, 1102], ["Idle", "Run", "Ride", "Sit"]),
        ("sprout", 2001, 1.2f, [], ["Run", "Attack1", "Skill1_1", "Die"]),
        ("sprout-old", 2011, 1.2f, [], ["Idle", "Attack1", "Hit_Back", "Born"]),
        ("wisp", 2002, 1.5f, [], ["Run", "Attack1", "Skill1_1", "Die"]),
        ("toad", 2003, 1.5f, [], ["Run", "Attack1", "Skill1_1", "Die"]),
        ("lion", 3001, 3.6f, [], ["Attack1", "Skill1_1", "Skill2_1", "Skill3_1"]),
        ("fox", 5001, 0.9f, [], ["Run", "Attack1", "Skill1_1", "Fun1"]),
        ("snow-fox", 5002, 0.9f, [], ["Idle", "Run", "Fun1", "Sit"]),
        ("ox", 8101, 2, [], ["Idle", "Run", "Fun1", "Sit"]),
    ];

    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
        Sheets.Select(static sheet => KeyValuePair.Create("poses-" + sheet.Name,
            () => Build(sheet.Model, sheet.Size, sheet.Skins, sheet.Actions)));

    private static void Build(int model, float size, int[] skins, string[] actions)
    {
        SampleGame.Open();
        TestScenes.AddGround(24);
        // From far away through a long lens, so that the camera sees all figures from the same side.
        TestScenes.AddCamera(new Vector3(0, size * 0.4f, 0), size * 24, 30).FieldOfView = 12.5f;
        // The camera stands 24 sizes away, 43.2 units for a size of 1.8, where fog could veil the
        // figures.
        Daylight.Current!.HasFog = false;
        for (var row = 0; row < actions.Length; row++)
        {
            for (var moment = 0; moment < Moments; moment++)
            {
                // Centres the grid on the origin. With a size of 1.8, x runs from -6.93 for the
                // first moment to 6.93 for the last, and z from 5.535 for the first action to
                // -5.535 for the fourth.
                var place = new Vector3((moment - (Moments - 1) / 2f) * size * 1.1f, 0, (1.5f - row) * size * 2.05f);
                var figure = MapScene.AddFigure(model, place, 215, skins: skins);
                var animator = figure.Get<ModelPropsProxy>()!.Animator!;
                // Spreads the start over 0 to 0.98 of the motion; moment 3 starts at 3 / 7 * 0.98
                // = 0.42. It stops short of 1, where a looping motion would look like its
                // beginning again.
                animator.Play(actions[row], 0, moment / (Moments - 1f) * 0.98f);
                // Takes on the pose without letting time pass. The speed of 0 then holds it
                // through the frames that follow.
                animator.Evaluate(0);
                animator.Speed = 0;
            }
        }
    }
}
