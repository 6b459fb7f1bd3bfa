namespace BT;

/// <summary>For those who may come before there is a store.</summary>
public static class BTNodeStoreExtensions
{
    public static BTNode? LoadRootNode(this BTNodeStore? store, int id) => store?.Load(id);

    public static void ReclaimRootNode(this BTNodeStore? store, int id, BTNode? root) => store?.Reclaim(id, root);
}
