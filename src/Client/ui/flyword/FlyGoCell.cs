namespace Client;

/// <summary>Moves a widget to a position while it fades, and then destroys it.</summary>
public sealed class FlyGoCell : WoxComponent
{
    const float FadeDelay = 0.2f;
    const float EndAlpha = 0.2f;

    public void Play(float DurentTime, Action? endfunc, Vector3 startPos, Vector3 endPos)
    {
        if (Node.Get<UIWidget>() is null) return;
        UIUtils.addpositionTween(Node, 0, 0, TweenMethod.Linear, DurentTime, startPos, endPos, false);
        UIUtils.addAlphaTween(Node, 0, FadeDelay, DurentTime - FadeDelay, 1, EndAlpha, false, TweenMethod.Linear, TweenStyle.Once).SetFinished(() =>
        {
            endfunc?.Invoke();
            Node.Destroy();
        });
    }
}
