namespace MORV.EntityExt;

public enum AIState
{
    Idle,
    Alert,
    Combat,

    /// <summary>Walks back after a fight.</summary>
    Leave,
}
