namespace BT;

/// <summary>Tells scripts that the trial fight has reached a certain point.</summary>
public sealed class ActionFakeGuide : ActionNode
{
    public string eventName = "";

    public void ActionFakeGuideInit(string eventName) => this.eventName = eventName;

    public override State Excute(AICtrl agent)
    {
        CoreDispatcher.Dispatch<string>(CoreEvent.C2L_GUIDE_FAKE_FIGHT, eventName);
        return State.SUCCESS;
    }
}
