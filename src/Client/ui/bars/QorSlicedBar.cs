namespace Client;

/// <summary>Shows a value from 0 to 1 as the width of its node's sprite.</summary>
public sealed class QorSlicedBar : WoxComponent
{
    const float Min = 0.01f;

    float m_value = 1;
    int m_fullWidth;
    UISprite? m_sprite;

    public float value
    {
        get => m_value;
        set
        {
            if (m_value == value) return;
            m_value = Math.Clamp(value, 0, 1);
            Show();
        }
    }

    void Show()
    {
        if (m_sprite is null)
        {
            m_sprite = Node.Get<UISprite>();
            m_fullWidth = m_sprite?.Width ?? 0;
        }
        if (m_sprite is null) return;
        m_sprite.Width = (int)MathF.Ceiling(m_value * m_fullWidth);
        // Keeps the size of the sprite's borders fixed. If the sprite is too narrow for its borders, the whole image is scaled instead.
        m_sprite.Sliced = m_sprite.Width > m_sprite.MinSize.X;
        m_sprite.Enabled = m_value >= Min;
    }
}
