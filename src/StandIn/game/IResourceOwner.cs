namespace StandIn;

/// <summary>A feature in whose own record some resources stand: the player's lacks them. It tells the client of each change.</summary>
public interface IResourceOwner
{
    bool Keeps(int resource);
    long Count(Role role, int resource);
    void Change(Role role, int resource, int by);
}
