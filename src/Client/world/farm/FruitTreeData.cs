/*
 * Keeps the fruit trees in a list looked up by building ID; init and reinit messages rebuild it
 * from scratch, and the other methods change single entries.
 */
namespace Client;

public sealed class FruitTreeData
{
    readonly List<FruitTreeVo> m_trees = [];

    public void InitData(fruit_tree_init_s2c msg)
    {
        m_trees.Clear();
        foreach (var tree in msg.trees) AddData(tree);
    }

    public void ReInitData(fruit_tree_reinit_s2c msg) => InitData(msg);
    public void AddData(fruit_tree msg) => m_trees.Add(new FruitTreeVo(msg));

    public void UpdateData(fruit_tree[] trees)
    {
        // Changes the existing object in place and skips a building ID that is not in the list.
        foreach (var tree in trees) GetFruitTree(tree.building_id)?.UpdateData(tree);
    }

    public void DeleteData(int buildingId)
    {
        if (GetFruitTree(buildingId) is { } removed) m_trees.Remove(removed);
    }

    public bool GetFruitTreeIsRipe(int buildingId) => GetFruitTree(buildingId)?.GetIsRipe() == true;
    public FruitTreeVo? GetFruitTree(int buildingId) => m_trees.Find(tree => tree.p_building_id == buildingId);
}
