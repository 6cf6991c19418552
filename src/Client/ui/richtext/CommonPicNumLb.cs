namespace Client;

/// <summary>Shows a whole number as a row of images, one per digit. Shows nothing for 0, and no minus sign for negative numbers.</summary>
public sealed class CommonPicNumLb : WoxComponent
{
    readonly List<UISprite> m_numsps = [];
    Node? m_numGo;
    string m_prenamestr = "";
    float m_numwidth;
    Pivot m_pivot = Pivot.Center;
    int count;

    /// <param name="prefix">The prefix of the images' names, which is followed by the digit.</param>
    /// <param name="width">The distance from one digit to the next.</param>
    /// <param name="pivot">With Left, the number starts at the node's position. With Right, the number ends there. With all other values, the number
    /// is centred there.</param>
    public void setShowType(string prefix, float width, Pivot pivot)
    {
        m_prenamestr = prefix;
        m_numwidth = width;
        m_pivot = pivot;
    }

    public void setData(long number)
    {
        var digits = number == 0 ? "" : $"{Math.Abs((decimal)number)}";
        count = digits.Length;
        m_numGo ??= Node.Child("numsp");
        m_numGo.Active = false;
        while (m_numsps.Count < count) m_numsps.Add(m_numGo.Clone().Get<UISprite>()!);
        var first = m_pivot switch { Pivot.Left => 0, Pivot.Right => -1, _ => -0.5f } * m_numwidth * (count - 1);
        for (var i = 0; i < m_numsps.Count; i++)
        {
            m_numsps[i].Node.Active = i < count;
            if (i >= count) continue;
            // In Arabic, the whole screen is mirrored. Places the digits in reverse order, so that the number still reads from left to right.
            m_numsps[i].Node.LocalPosition = new Vector3(first + m_numwidth * (World.Ui.View.IsMirrored ? count - 1 - i : i), 0, 0);
            m_numsps[i].SpriteName = m_prenamestr + digits[i];
        }
    }

    public float GetWidth() => m_numwidth * count;
}

/// <summary>
/// Shows an image that contains a word. In Arabic, the whole screen is mirrored. The image is therefore mirrored a second time, so that the word
/// stays readable.
/// </summary>
public sealed class QorWordSprite : WoxComponent
{
    protected override void onCreated()
    {
        if (AppConfig.Language == ELanguage.AR && Node.Get<UISprite>() is not null) Node.LocalScale *= new Vector3(-1, 1, 1);
    }
}
