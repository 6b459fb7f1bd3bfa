namespace MORV.EntityExt;

public enum AIState
{
    Idle,
    Alert,
    Combat,

    /// <summary>On the way back from a fight.</summary>
    Leave,
}
