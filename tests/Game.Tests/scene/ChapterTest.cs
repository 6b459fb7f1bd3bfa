using Game.Tests.Entities;

namespace Game.Tests.Scenes;

/// <summary>A fight that runs chapters, which the tests give as text.</summary>
public abstract class ChapterTest : FieldTest
{
    protected static ChapterRoot Read(string nodes)
    {
        var chapter = new ChapterRoot();
        chapter.DeSerialize(new JsonNode(Json.Deserialize($$"""{ "chapterId": 1, "nodes": [{{nodes}}] }""")));
        return chapter;
    }

    /// <summary>The data of every monster so far.</summary>
    protected static List<EntityData> MonsterData()
    {
        var found = new List<EntityData>();
        Field.GetEntityBornData(found, 1 << (int)EntityType.Monster, EntityCampMask.All, EntityPowerMask.All, 0, 0, 0);
        return found;
    }
}
