namespace MORV.SceneExt;

/// <summary>The places that designers marked in a map. Tables number them from 1.</summary>
public sealed class AreaRootData : IJsonRecord
{
    public int sceneId;

    /// <summary>Where monsters appear and where NPCs speak.</summary>
    public List<AreaCubeData> areaPosList { get; } = [];

    public List<AreaCubeData> activityPosList { get; } = [];

    /// <summary>Places to walk to, or to wait at.</summary>
    public List<AreaCubeData> movePosList { get; } = [];

    /// <summary>The first box is the camera's border.</summary>
    public List<AreaCubeData> cameraBorderList { get; } = [];

    private (string Key, List<AreaCubeData> Boxes)[] Lists =>
    [
        (nameof(areaPosList), areaPosList), (nameof(activityPosList), activityPosList),
        (nameof(movePosList), movePosList), (nameof(cameraBorderList), cameraBorderList),
    ];

    public void VisitFields(JsonFields fields)
    {
        fields.Value("sceneId", ref sceneId, typeof(ConfigSerDataScene));
        foreach (var (key, boxes) in Lists)
            if (fields.IsReading || boxes.Count > 0) fields.List(key, boxes, static _ => new AreaCubeData());
    }

    public void DeSerialize(JsonNode json) => this.FromJsonNode(json);

    public Dictionary<string, object?> Serialize() => this.ToDict();

    /// <summary>A place for one monster of a group, with its facing and its area.</summary>
    public Vector3 RandomArea(SceneBase scene, CustomDataMonsterGroup group, out int face, out int area)
    {
        area = Math.Max(group.RandomArea(areaPosList.Count), 0);
        if (area >= areaPosList.Count)
            throw new InvalidOperationException($"Index:{area}, SceneID: {sceneId}, Length:{areaPosList.Count}");
        var box = AreaCubeData.currentMonsterArea = areaPosList[area];
        face = (int)box.rotation.Y;
        // A box smaller than a square still has a middle.
        return scene.aPathing?.GetRectanglePoints(box.size, box.localMatrix) is { Count: > 0 } places
            ? places[RandomSource.Range(0, places.Count)]
            : Vector3.Transform(new Vector3(0, 0.5f, 0), box.localMatrix);
    }
}
