/*
 * Accepts play and stop calls on two tab components whose empty bodies change nothing, so call
 * order doesn't matter.
 */
namespace Client;

public sealed class TabTween : WoxComponent
{
    public void PlayForwad() { }
    public void StopAction() { }
}
public sealed class TabApperaTween : WoxComponent
{
    public void PlayForwad(float delaytime, float distance) { }
    public void StopAction() { }
}
