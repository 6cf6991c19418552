namespace Client;

/// <summary>The way to a pack that is offered for a while. It hides until there are any.</summary>
public sealed class ActiveChargeCon : WoxComponent
{
    public void setData(object?[] list) => Node.Active = false;
}
