namespace Client;

/// <summary>An animation that <see cref="WoxComponent.StartTween"/> advances once per frame.</summary>
public abstract class BaseTween
{
    public abstract bool isEnd();

    public abstract void onUpdate();

    public abstract void onFininsh();
}
