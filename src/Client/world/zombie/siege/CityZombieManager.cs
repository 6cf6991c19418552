namespace Client;

/// <summary>The three decorative zombies that walk through the town.</summary>
public sealed class CityZombieManager
{
    public const int ZOMBIE_NUM = 3;

    readonly List<CityZombie> m_zombies = [];
    int m_handle;

    public IReadOnlyList<CityZombie> GetZombies() => m_zombies;

    public void InitZombies(Node? parent = null)
    {
        ClearZombies();
        for (var path = 1; path <= ZOMBIE_NUM; path++)
        {
            var zombie = new CityZombie(path, GameValueDefine.MODEL_ID_ZOMBIE_IN_CITY[path - 1]);
            zombie.Create(parent);
            m_zombies.Add(zombie);
        }
        m_handle = Global.schedulerMgr.register((elapsed, _) => m_zombies.ForEach(zombie => zombie.OnUpdate(elapsed)), 0, notpause: true);
    }

    public void ClearZombies()
    {
        foreach (var zombie in m_zombies) zombie.ToDestroy();
        m_zombies.Clear();
        if (m_handle != 0) Global.schedulerMgr.unregister(m_handle);
        m_handle = 0;
    }
}
