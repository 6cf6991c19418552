namespace StandIn;

/// <summary>Deletes a role a week after its player has requested the deletion, unless the player cancels the request.</summary>
public sealed class RoleDeletion(Game game) : IFeature
{
    const int GracePeriod = Season.Week;

    public void Register(Routes on)
    {
        on.Msg<role_delete_c2s>((role, _) =>
        {
            var request = role.State<DeletionRequest>();
            if (request.DeletionTime == 0) request.DeletionTime = game.Now + GracePeriod;
            NotifyOrDelete(role, request);
        });
        on.Msg<role_undo_delete_c2s>((role, ask) =>
        {
            Refusal.If(ask.roleid != role.Id, Refusal.Failed);
            role.State<DeletionRequest>().DeletionTime = 0;
        });
        // Shows the notice once the town has opened. The town closes all other windows when it opens, so the player would not see an earlier notice.
        on.Msg<client_back_home_c2s>((role, _) =>
        {
            var request = role.State<DeletionRequest>();
            if (request.DeletionTime != 0 && !request.IsClientNotified) NotifyOrDelete(role, request);
        });
    }

    public void OnLogin(Role role) => role.State<DeletionRequest>().IsClientNotified = false;

    /// <summary>
    /// Deletes all roles whose waiting period is over, not only the current player's. Most players who request a deletion never log in again.
    /// </summary>
    public void NewDay(Role role)
    {
        foreach (var id in game.Players.Where(id => id != role.Id))
            Store.SkipIfDamaged(() =>
            {
                if (game.Role(id) is { IsActive: false } other && other.State<DeletionRequest>().DeletionTime is > 0 and var due && due <= game.Now)
                    Delete(other);
            });
    }

    /// <summary>
    /// Erases the data of deleted roles when the servers start, since no request can still need it then. Keeps each role's record, because data of
    /// other players refers to the role's name.
    /// </summary>
    internal static void EraseDeletedRoles(Game game)
    {
        foreach (var data in game.Store.FindNames("roles/").GroupBy(static name => name.Split('/')[1]))
        {
            if (!long.TryParse(data.Key, out var id) || game.Registry.Roles.ContainsValue(id) || game.Role(id).State<DeletionRequest>().DeletionTime == 0)
                continue;
            game.Store.Erase([.. data.Except([Role.DocumentOf<RoleRecord>(id), Role.DocumentOf<DeletionRequest>(id)])]);
        }
    }

    void NotifyOrDelete(Role role, DeletionRequest request)
    {
        request.IsClientNotified = true;
        if (request.DeletionTime > game.Now)
        {
            role.Send(new role_deleting_s2c(role.Id, request.DeletionTime - game.Now));
            return;
        }
        Delete(role);
    }

    void Delete(Role role)
    {
        foreach (var feature in game.Features) feature.RemoveRole(role);
        game.Registry.Roles.Free(role.Id);
        role.Account.Roles.Remove(role.Id);
        role.Send(new role_delete_suc_s2c());
        game.Leave(role);
    }
}

[SavedAs("Farewell")]
sealed class DeletionRequest
{
    /// <summary>In Unix seconds. 0 if no deletion was requested.</summary>
    [JsonPropertyName("Due")] public int DeletionTime;

    /// <summary>Whether the client has been notified of the deletion since the last login.</summary>
    [JsonPropertyName("IsTold")] public bool IsClientNotified;
}
