namespace MORV.SceneExt;

public sealed class MonoChapterTrigger_EntityBorn() : MonoChapterTriggerBase(new ChapterTrigger_EntityBorn())
{
    private const int Share = 10000;

    /// <summary>Gives the monster a number if it has none.</summary>
    public void CheckProtoId()
    {
        if (((ChapterTrigger_EntityBorn)script!).protoId == 0) GetProtoId();
    }

    /// <summary>Gives the monster a new number, made from the time and the component's id.</summary>
    public void GetProtoId() =>
        ((ChapterTrigger_EntityBorn)script!).protoId = (int)(DateTime.Now.Ticks % Share) * Share + Id % Share;
}
