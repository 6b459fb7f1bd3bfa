/*
 * Reads one element through the list's indexer, so an index below 0 or not below the count throws.
 * GetValueInList takes lists of other types, but boxes their value types.
 */
using System.Collections;

/// <summary>Lets scripts read elements of the core's lists, counted from 0.</summary>
[ForScripts]
public static class GetValueForLua
{
    public static object? GetValueInList(IList list, int i) => list[i];

    public static ConfigSerDataSceneEntity GetSceneEntityValueInList(List<ConfigSerDataSceneEntity> list, int i) => list[i];

    public static Vector3 GetVector3InList(List<Vector3> list, int i) => list[i];

    public static Vector2 GetVector2InList(List<Vector2> list, int i) => list[i];

    public static Vector4 GetVector4InList(List<Vector4> list, int i) => list[i];
}
