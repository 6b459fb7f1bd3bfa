using System.Numerics;

namespace Engine;

/// <summary>A component that can let touches through its object and everything below it.</summary>
public interface ITouchFilter
{
    bool Accepts(Vector2 screenPoint, Camera? camera);
}
