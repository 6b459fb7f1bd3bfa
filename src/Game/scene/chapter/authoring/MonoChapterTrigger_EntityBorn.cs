namespace MORV.SceneExt;

public sealed class MonoChapterTrigger_EntityBorn() : MonoChapterTriggerBase(new ChapterTrigger_EntityBorn())
{
    private const int Share = 10000;

    /// <summary>Gives the monster a number unless it has one.</summary>
    public void CheckProtoId()
    {
        if (((ChapterTrigger_EntityBorn)script!).protoId == 0) GetProtoId();
    }

    /// <summary>Gives the monster a new number, of the time and this component.</summary>
    public void GetProtoId() =>
        ((ChapterTrigger_EntityBorn)script!).protoId = (int)(DateTime.Now.Ticks % Share) * Share + Id % Share;
}
