namespace Client;

/// <summary>Darkens everything below the topmost window.</summary>
[Template("UIbg/BlackPanel")]
public sealed partial class BlackWnd : WoxComponent
{
    [Node("blacksp")] UISprite m_blackSp;

    public float BlackValue => m_blackSp.Alpha;

    public void setBlackValue(float value) => m_blackSp.Alpha = value;
}
