namespace StandIn;

/// <summary>A feature that stores some resources in its own data instead of the player's record. It must notify the client of changes.</summary>
public interface IResourceOwner
{
    bool Owns(int resource);
    long Count(Role role, int resource);
    void Change(Role role, int resource, int by);
}
