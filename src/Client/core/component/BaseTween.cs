namespace Client;

/// <summary>An animation that <see cref="WoxComponent.StartTween"/> drives once a frame.</summary>
public abstract class BaseTween
{
    public abstract bool isEnd();

    /// <summary>Advances one frame.</summary>
    public abstract void onUpdate();

    /// <summary>The last step, once the end is reached.</summary>
    public abstract void onFininsh();
}
