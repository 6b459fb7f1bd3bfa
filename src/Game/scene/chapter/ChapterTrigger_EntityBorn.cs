/*
 * Puts a single monster into the running fight once the base class has counted down the delay. The
 * monster's data starts from its row of "Copy", and the trigger then writes its own number, place
 * and facing over it before the fight receives it.
 */
namespace MORV.SceneExt;

/// <summary>Sends one monster to a marked place.</summary>
[ChapterKind(ChapterTriggerType.EntityBorn)]
public sealed class ChapterTrigger_EntityBorn() : ChapterTriggerBase(ChapterTriggerType.EntityBorn)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterTrigger_EntityBorn>(BaseKeys)
    {
        { "protoId", "唯一ID", static trigger => ref trigger.protoId },
        { "configId", "配置ID", static trigger => ref trigger.configId, typeof(ConfigSerDataCopy) },
        { "face", "朝向", static trigger => ref trigger.face },
        { "pos", "坐标", static trigger => ref trigger.pos },
    };

    /// <summary>The monster's number, by which conditions and other triggers find it.</summary>
    public int protoId;

    /// <summary>A row of "Copy".</summary>
    public int configId;

    public int face;
    public Vector3 pos;

    protected override ChapterKeys Keys => keys;

    public override void ExecuteChapterTrigger(int loop)
    {
        // Nothing is sent after the fight has ended or if the row is missing; the trigger still
        // counts as done.
        if (ChapterUtils.OwnFight is not { IsFinished: false } fight
            || ScenesManager.GetSceneEntityConfig(configId) is not { } data) return;
        (data.gid, data.configId, data.chapterProtoId) = (0, configId, protoId);
        (data.bornFace, data.bornPos) = (face, pos);
        (data.isServerCtrl, data.isNeedSync) = (false, false);
        // Node 3 in loop 2 gives group 302, by which ChapterUtils.Find later picks out this node's
        // monsters.
        data.groupID = ChapterUtils.GroupOf(nodeIndex, loop);
        fight.AddEntity(data);
    }
}
