namespace BT;

/// <summary>A placeholder for an action that is still to be written.</summary>
public class CodeForMyself : FrameNode
{
    public CodeForMyself() => tips = "自己写代码";

    public void CodeForMyselfInit(int frame) => this.frame = frame;

    public override State Excute(AICtrl agent)
    {
        GameLogManager.Instance.Log(GameLogDefine.Default, "在家继续写代码");
        return CountStep() ? State.SUCCESS : State.RUNNING;
    }
}
