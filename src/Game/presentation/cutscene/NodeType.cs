namespace DAruviva;

/// <summary>What a node of a story is: an actor or a camera, there throughout, or a step that runs and ends.</summary>
public enum NodeType
{
    Entry,
    Camera,
    Character,
    Move,
    Curve,
    Rotation,
    LookAt,
    Remove,
    Timer,
    CamShake,
    Anim,
    Template,
    Audio,
    Dialog,
    SlowMotion,
    Fade,
    Hud,
    Mask,
    CurveNoLook,
    Routine,
    CamLookAt,
    MaskImg,
    Empty,
    CamSlot,
    CamFOV,
    BGMusic,
}
