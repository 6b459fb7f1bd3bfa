using System.Globalization;

namespace MORV.SceneExt;

/// <summary>The scene's movable walls, named by number.</summary>
public partial class SceneBase
{
    private Dictionary<string, SceneObject>? _SceneWallDic;

    public void SetSceneWallSwitch(int id, bool value)
    {
        if (_SceneWallDic?.TryGetValue(id.ToString(CultureInfo.InvariantCulture), out var wall) == true) wall.SetActiveExt(value);
    }

    /// <summary>Opens the ways that these walls close.</summary>
    public void SetSceneWallSwitch(int[] ids)
    {
        foreach (var id in ids) SetSceneWallSwitch(id, false);
    }

    /// <summary>Opens all ways, except those that the scene's row closes.</summary>
    private void InitSceneWall()
    {
        if (World.Find(_loadingData.sceneName + "/SceneWall") is not { } walls) return;
        _SceneWallDic = [];
        foreach (var wall in walls.Children)
        {
            wall.Active = false;
            _SceneWallDic[wall.Name] = wall;
        }
        foreach (var id in _loadingData.sceneConfData?.OnBar ?? []) SetSceneWallSwitch(id, true);
    }
}
