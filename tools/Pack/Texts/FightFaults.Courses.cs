/*
 * Compares the course of each fight with its map, and the camera triggers of courses with their
 * modes. OfPlaces goes from a row of FightMake to its course and its scene, then to the area file
 * of that scene, whose two lists set the limits for place and area numbers. OfViews needs no fight
 * and goes through the courses directly. Both are lazy, so they read tables and yield messages
 * only while the caller enumerates them.
 */
using GameBase.UtilsExt;
using GameData;
using MORV.SceneExt;
using Pack.Tables;

namespace Pack.Texts;

/// <summary>The courses of fights on their maps.</summary>
internal static partial class FightFaults
{
    /// <summary>Maps without areas, and places of monsters and fighters that the fight's map lacks.</summary>
    private static IEnumerable<string> OfPlaces(FightContent content)
    {
        // Goes by fight and not by course, since the limits depend on the map: one course can fit
        // the map of one fight and not that of another.
        foreach (var fight in content.Rows<ConfigSerDataFightMake>())
        {
            var chapter = "ChapterConfs_" + fight.FightModel;
            // Packing the tables reports missing rows and courses.
            if (content.Find<ConfigSerDataScene>(fight.SceneID) is not { SceneName: { Length: > 0 } map }
                || !content.Texts.TryGetValue(chapter, out var course)) continue;
            // The map "Scene1001" would have its places in the text "AreaConfs_1001".
            var areaFile = map.Replace("Scene", "AreaConfs_");
            if (!content.Texts.TryGetValue(areaFile, out var places))
            {
                yield return $"FightMake.txt, row {fight.ID}: "
                    + $"the map {map} needs a file {areaFile}.json with the places of its monsters.";
                // Without the area file there are no counts to compare with, so the fight gets
                // this one message.
                continue;
            }
            var movePlaces = places["movePosList"].toList().Count;
            // Places count from 1. If movePosList has 5 entries, "1" to "5" pass, while "0", "6",
            // an empty text or a list such as "1,2" is reported.
            foreach (var place in PlacesIn(course))
                if (!int.TryParse(place, out var number) || number < 1 || number > movePlaces)
                    yield return $"{chapter}.json, positionList: the fight {fight.ID} has no place \"{place}\": "
                        + $"movePosList of {areaFile}.json has {movePlaces}.";
            var count = places["areaPosList"].toList().Count;
            foreach (var trigger in TriggersIn(course))
            {
                // Ids without a row give null, which OfType drops, so they cause no message here.
                var named = trigger["configIdArray"].toList().Select(id => content.Find<ConfigSerDataMonsterGroup>(id.toInt()))
                    .OfType<ConfigSerDataMonsterGroup>()
                    .Select(static group => (Place: $"MonsterGroup.txt, row {group.ID}, column Area", group.Area));
                // A trigger can also list areas itself; they take the same shape as the column
                // Area, so that one loop checks both.
                var own = trigger["areaArray"].toList()
                    .Select(list => (Place: $"{chapter}.json, areaArray", Area: ListText.Ints(list.toString())));
                // Numbers are areas only after a leading ListedAreas; cells that begin otherwise
                // are skipped. With 4 areas, ListedAreas followed by 2, 6 and 7 gives one message,
                // which names 7.
                foreach (var (place, area) in named.Concat(own))
                    if (area is [CustomDataMonsterGroup.ListedAreas, .. var numbers] && numbers.Any(number => number > count))
                        yield return $"{place}: the fight {fight.ID} has no area {numbers.Max()}: {areaFile}.json has {count}.";
            }
        }
    }

    /// <summary>
    /// The mode decides how many values are right, so FindFault gets only their number; null means
    /// no fault.
    /// </summary>
    private static IEnumerable<string> OfViews(FightContent content) =>
        from course in content.Texts
        where course.Key.StartsWith("ChapterConfs_", StringComparison.Ordinal)
        from trigger in TriggersIn(course.Value)
        where trigger["triggerType"].toInt() == (int)ChapterTriggerType.Camera
        let values = ListText.Floats(trigger["cameraEffectArgument"].toString())
        let fault = CameraText.FindFault((CameraMode)trigger["cameraEffectType"].toInt(), values.Length)
        where fault is not null
        select $"{course.Key}.json, cameraEffectArgument: {fault}.";

    /// <summary>The places that fighters must reach: otherwise the fight would never go on.</summary>
    private static IEnumerable<string> PlacesIn(JsonNode course) =>
        from node in course["nodes"].toList()
        from condition in node["necessityConditions"].toList().Concat(node["sufficiencyConditions"].toList())
        from state in condition["necessityDatas"].toList().Concat(condition["sufficiencyDatas"].toList())
        where state["changeType"].toInt() == (int)ChapterConditionEntityChangeType.Displacement
        select state["positionList"].toString();

    private static IEnumerable<JsonNode> TriggersIn(JsonNode course) => course["nodes"].toList().SelectMany(static node =>
        node["necessityTriggers"].toList().Concat(node["sufficiencyTriggers"].toList()));
}
