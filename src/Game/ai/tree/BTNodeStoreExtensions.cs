namespace BT;

/// <summary>For callers that may run before there is a store.</summary>
public static class BTNodeStoreExtensions
{
    public static BTNode? LoadRootNode(this BTNodeStore? store, int id) => store?.Load(id);

    public static void ReclaimRootNode(this BTNodeStore? store, int id, BTNode? root) => store?.Reclaim(id, root);
}
