using System.Globalization;

namespace MORV.SceneExt;

/// <summary>
/// Changes between the maps of the city world: a request goes to the server, which answers with a change of scene.
/// </summary>
public sealed partial class ScenesManager
{
    private LuaFunction? _stopChangeMapFun;

    public void ChangeMap(int mapId) => ChangeMap2(mapId, "0", 1);

    public void ChangeMap1(int mapId, string? paramStr) => ChangeMap2(mapId, paramStr, 1);

    /// <param name="paramStr">The `mapParam` of the map, as a text. A text that is no number sends no request.</param>
    public void ChangeMap2(int mapId, string? paramStr, int pointIndex)
    {
        if (!CheckChangeMap(mapId, paramStr)) return;
        var param = 0L;
        if (!string.IsNullOrEmpty(paramStr)
            && !long.TryParse(paramStr, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out param)) return;
        NetAppLayer.Instance.SendTos(new m_map_change_map_tos { change_id = mapId, param = param, point_index = pointIndex });
    }

    /// <summary>Whether the map can be changed: only from a city to another map, and only if the scripts agree.</summary>
    public bool CheckChangeMap(int mapId, string? param)
    {
        if (!IsInCity || (mapId == GetCurrentSceneID() && ReadId(param) == GetCurrentMapParam())) return false;
        return _stopChangeMapFun is not { IsPresent: true } allows || allows.AskFor<bool>(mapId);
    }

    /// <summary>Sets the script function that can forbid a change of map.</summary>
    public void SetCheckChangeMap(LuaFunction? fun) => _stopChangeMapFun = fun;
}
