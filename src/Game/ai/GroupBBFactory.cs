namespace MORV.EntityExt;

/// <summary>Hands each group its blackboard, for as long as it has members.</summary>
public sealed class GroupBBFactory : Singleton<GroupBBFactory>
{
    private readonly Dictionary<int, (GroupBlackBoard Board, int Users)> _Datas = [];

    /// <param name="groupId">0 for none.</param>
    /// <param name="ownerGId">The new leader; 0 leaves the one that there is.</param>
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
