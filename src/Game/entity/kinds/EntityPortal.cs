/*
 * Changes the map when the own hero enters the trigger box, with the destination taken from
 * `entityData.thing`.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>A portal into another map. Team members that follow their captain don't use it.</summary>
public sealed class EntityPortal : EntityBase
{
    private const string OwnGang = "MyGangId";

    public override void OnBoxEnter(Collider other)
    {
        if (other.Object.Tag != GameTag.Role || EntityManager.Instance.EntityRole is { Following: true }) return;
        // A null or empty list does nothing, and entries after the second are ignored. A lone
        // "2001" passes "0" along with the map; "2001" with "MyGangId" passes the gang's id.
        if (entityData.thing is not [var map, .. var rest] || MoveManager.isShortAutoMove) return;
        if (!int.TryParse(map, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var mapId)) return;
        var which = rest is [var given, ..] ? given : "0";
        ScenesManager.Instance.ChangeMap1(mapId, which == OwnGang ? LuaDataManager.Instance.GetGangId() : which);
    }

    protected override void InitDataByType(EntityData data)
    {
        BoxCtrl!.InitBoxCtrl(data.boxSize, OnBoxEnter, null, null, isTrigger: true, isScriptEnabled: true);
        // Without a model `OnModelLoaded` can't show the name, so it is shown here.
        if (data.modelId > 0) BuildModel(data.modelEffect);
        else ShowName(data.name);
    }

    protected override void OnModelLoaded(Animator? animator) => ShowName(name);
}
