namespace Client;

/// <summary>Blocks the player's input while at least one animation needs this.</summary>
sealed class ActionLock
{
    readonly HashSet<Component> holders = [];

    public void Set(Component holder, bool isHeld)
    {
        if (!(isHeld ? holders.Add(holder) : holders.Remove(holder))) return;
        if (holders.Count > 0) LoadingManager.Instance.ShowLoading(LoadingType.WIAIACTION);
        else LoadingManager.Instance.HideLoading(LoadingType.WIAIACTION);
    }
}
