namespace MORV.EntityExt;

/// <summary>Gives each group its blackboard and keeps it while the group has members.</summary>
public sealed class GroupBBFactory : Singleton<GroupBBFactory>
{
    private readonly Dictionary<int, (GroupBlackBoard Board, int Users)> _Datas = [];

    /// <param name="groupId">The group; 0 for none.</param>
    /// <param name="ownerGId">The new leader; 0 keeps the present one.</param>
    public GroupBlackBoard? Get(int groupId, long ownerGId)
    {
        if (groupId == 0) return null;
        var (board, users) = _Datas.TryGetValue(groupId, out var known) ? known : (new GroupBlackBoard(), 0);
        if (ownerGId != 0) board.OwnerGId = ownerGId;
        _Datas[groupId] = (board, users + 1);
        return board;
    }

    public void Release(int groupId)
    {
        if (!_Datas.TryGetValue(groupId, out var known)) return;
        if (known.Users > 1) _Datas[groupId] = (known.Board, known.Users - 1);
        else _Datas.Remove(groupId);
    }
}
