namespace DAruviva;

/// <summary>The type of a story's node: an actor or a camera, which exist throughout, or a step that runs and ends.</summary>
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
