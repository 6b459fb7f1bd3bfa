/*
 * Lays out prefabs of the sample game for viewing, either a fixed cast of models in chosen poses
 * or a slice of the effects in a grid. Both methods open the sample game first, then add camera
 * and ground, and then place copies of loaded templates.
 */
using MORV.AvatarExt;

namespace Tours.Scenes;

/// <summary>All figures of the sample game side by side, and its effects.</summary>
internal static class GalleryScene
{
    public static void BuildFigures()
    {
        SampleGame.Open();
        TestScenes.AddCamera(new Vector3(0, 1.2f, 1.5f), 15, 22);
        TestScenes.AddGround(24);
        var places = new (int Model, string Action, float X, float Z)[]
        {
            (1001, "Attack1", -5.4f, -1), (4001, "Idle", -3.6f, 0), (4002, "Fun1", -2.2f, 0.4f), (4003, "Idle", -0.8f, 0),
                (2001, "Skill1_1", 0.8f, -1),
            (5001, "Run", 2.2f, -1.4f), (8101, "Idle", 4.4f, -0.6f), (3001, "Attack1", 1.6f, 4.4f), (7001, "Idle", -4.4f, 4.6f),
                (7002, "Idle", -1.6f, 5),
            (6001, "Idle", -4.4f, -2.4f), (6002, "Idle", -3.6f, -2.4f), (6003, "Idle", -2.7f, -2.4f),
        };
        foreach (var (model, action, x, z) in places)
        {
            // The yaw varies with x: 211.6 degrees at x = -5.4 and 172.4 at x = 4.4.
            var figure = SampleGame.Load<Template>($"prefab/model/{model}").Copy();
            (figure.Position, figure.Angles) = (new Vector3(x, 0, z), new Vector3(0, 190 - x * 4, 0));
            figure.Get<ModelPropsProxy>()!.Animator!.Play(action);
        }
    }

    /// <summary>Some of the effects in rows, each over a mark of a unit.</summary>
    public static void BuildEffects(int first, int count)
    {
        SampleGame.Open();
        TestScenes.AddCamera(new Vector3(0, 0.5f, 1), count > 12 ? 30 : 17, 42);
        TestScenes.AddGround(24);
        // Sorting gives first and count a steady meaning; a range past the end yields fewer
        // effects or none.
        var names = GameLoad.ResURL.localMd5Dic.Keys.Where(static k => k.StartsWith("prefab/effect/")).Order().Skip(first)
            .Take(count).ToList();
        for (var i = 0; i < names.Count; i++)
        {
            var effect = SampleGame.Load<Template>(names[i][..^GameLoad.ResURL.AB_EXTENSION.Length]).Copy();
            // Four to a row, 5 apart: i = 6 lands in column 2 of row 1, at x = 2.5 and z = 0.
            effect.Position = new Vector3((i % 4 - 1.5f) * 5, names[i].Contains("7001") ? 0 : 0.9f, (i / 4 - 1) * -5f);
        }
    }
}
