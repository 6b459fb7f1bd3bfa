/*
 * Defines the tags as constants, and sets and compares them on scene objects. SetTag only accepts
 * tags in Known, which is filled by reflection from the constants when the class is first used, so
 * a new public constant is accepted without further registration.
 */
using System.Reflection;

namespace GameCore.TagExt;

/// <summary>The tags that tell what an object is; collisions check them.</summary>
public static class GameTag
{
    public const string Untagged = "Untagged";
    public const string MainCamera = "MainCamera";
    public const string Role = "_Role";
    public const string Player = "_Player";
    public const string Pet = "_Pet";
    public const string NPC = "_NPC";
    public const string FightNPC = "_FightNPC";
    public const string FightGuider = "_FightGuider";
    public const string Monster = "_Monster";
    public const string Buff = "_Buff";
    public const string Drop = "_Drop";
    public const string Trigger = "_Trigger";
    public const string Trap = "_Trap";
    public const string Break = "_Break";
    public const string Bomb = "_Bomb";
    public const string Obstacle = "_Obstacle";
    public const string Protal = "_Protal";
    public const string SkillShow = "_SkillShow";
    public const string Fashion = "_Fashion";
    public const string MirrorPlayer = "_MirrorPlayer";
    public const string MirrorRole = "_MirrorRole";
    public const string Robot = "_Robot";
    public const string Tower = "_Tower";
    public const string UIModel = "_UIModel";
    public const string SceneBuff = "_SceneBuff";
    public const string Scene = "_SceneRoot";
    public const string Environment = "_Environment";
    public const string EnvironmentFX = "_EnvironmentFX";
    public const string Wall = "_Wall";
    public const string AirWall = "_AirWall";
    public const string Ground = "_Ground";
    public const string Effect = "_Effect";
    public const string Bullet = "_Bullet";

    /// <summary>
    /// Constants count as static fields, so GetFields finds them; this field is left out because it
    /// is private. Every public static field here must be a string, or the cast fails and the class
    /// can't be initialised.
    /// </summary>
    private static readonly HashSet<string> Known =
        [.. typeof(GameTag).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetValue(null)!)];

    public static void SetTag(SceneObject sceneObject, string tag)
    {
        // Checked before the assignment, so the object keeps its tag if this throws. The
        // comparison is case-sensitive.
        if (!Known.Contains(tag)) throw new ArgumentException($"There is no tag \"{tag}\".", nameof(tag));
        sceneObject.Tag = tag;
    }

    /// <summary>
    /// An object with an empty tag also counts as Untagged. Unlike SetTag, this doesn't reject
    /// unknown tags, so a misspelt one just doesn't match.
    /// </summary>
    public static bool CompareTag(SceneObject sceneObject, string tag) =>
        sceneObject.Tag == tag || (tag == Untagged && sceneObject.Tag.Length == 0);
}
