using GameBase.MathExt;

namespace MORV.SceneExt;

/// <summary>A box that designers marked in a map: the unit cube, scaled, turned and moved.</summary>
public sealed class AreaCubeData : IJsonRecord
{
    /// <summary>The box in which the last monster appeared.</summary>
    public static AreaCubeData? currentMonsterArea;

    public Vector3 position;
    public Vector3 size;
    public Vector3 rotation;

    private Matrix4x4 _localMatrix;
    private Matrix4x4 inverse;

    /// <summary>From the unit cube into the world, computed at the first read and kept.</summary>
    public ref readonly Matrix4x4 localMatrix
    {
        get
        {
            if (_localMatrix != default) return ref _localMatrix;
            MathLib.CreateFromSRT(out _localMatrix, size, Engine.Space.FromAngles(rotation), position);
            Matrix4x4.Invert(_localMatrix, out inverse);
            return ref _localMatrix;
        }
    }

    /// <summary>A world point in the coordinates of the unit cube; NaN for a box without volume.</summary>
    public Vector3 ToLocal(Vector3 point)
    {
        _ = localMatrix;
        return Vector3.Transform(point, inverse);
    }

    /// <summary>Whether a point lies in the box or on its edge, at any height.</summary>
    public bool Holds(Vector3 point) => ToLocal(point) is { X: >= -0.5f and <= 0.5f, Z: >= -0.5f and <= 0.5f };

    /// <summary>Like `Holds`, without the edge.</summary>
    public bool HoldsWithin(Vector3 point) => ToLocal(point) is { X: > -0.5f and < 0.5f, Z: > -0.5f and < 0.5f };

    public void VisitFields(JsonFields fields)
    {
        fields.Value("position", ref position);
        fields.Value("size", ref size);
        fields.Value("rotation", ref rotation);
    }

    public void DeSerialize(JsonNode json) => this.FromJsonNode(json);

    public Dictionary<string, object?> Serialize() => this.ToDict();
}
