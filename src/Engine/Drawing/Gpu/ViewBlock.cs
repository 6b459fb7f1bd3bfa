using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Data of the camera and the scene's light for all shaders: the block "View" of the shaders' prelude.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct ViewBlock
{
    public Matrix4x4 ViewProjection, View, Projection;
    public Vector4 CameraPosition, CameraForward, TargetSize, Time;
    public Vector4 SunDirection, SunColor, SkyLight, GroundLight, FogColor, FogRange, SkyTop, SkyHorizon;
}
