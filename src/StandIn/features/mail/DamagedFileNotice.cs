namespace StandIn;

/// <summary>Notifies players if a damaged file was replaced by its backup, since their latest progress may be missing.</summary>
public sealed class DamagedFileNotice(Game game) : IFeature
{
    const string RoleFolder = "roles/";

    public void CatchUp(Role role)
    {
        var own = $"{RoleFolder}{role.Id}/";
        // If a player's own file was damaged, notifies this player. If a shared file was damaged, only notifies the first player to log in.
        if (game.Store.RestoredDocuments.RemoveAll(name => name.StartsWith(own, StringComparison.Ordinal) || !name.StartsWith(RoleFolder, StringComparison.Ordinal)) > 0) role.Write("MAIL_MENDED", []);
    }
}
