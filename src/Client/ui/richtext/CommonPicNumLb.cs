using System.Numerics;

namespace Client;

/// <summary>A whole number as a row of pictures, one for each digit. 0 shows nothing, and nothing shows a sign.</summary>
public sealed class CommonPicNumLb : WoxComponent
{
    readonly List<UISprite> m_numsps = [];
    Node? m_numGo;
    string m_prenamestr = "";
    float m_numwidth;
    Pivot m_pivot = Pivot.Center;
    int count;

    /// <param name="prefix">What stands before the digit in the names of the pictures.</param>
    /// <param name="width">From one digit to the next.</param>
    /// <param name="pivot">Left and right pin that end of the row, all others its middle.</param>
    public void setShowType(string prefix, float width, Pivot pivot) => (m_prenamestr, m_numwidth, m_pivot) = (prefix, width, pivot);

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
            // Numbers run from left to right on a mirrored screen, too.
            m_numsps[i].Node.LocalPosition = new Vector3(first + m_numwidth * (World.Ui.View.Mirrored ? count - 1 - i : i), 0, 0);
            m_numsps[i].SpriteName = m_prenamestr + digits[i];
        }
    }

    public float GetWidth() => m_numwidth * count;
}

/// <summary>The picture of a word, which must stay readable where the whole screen is mirrored.</summary>
public sealed class QorWordSprite : WoxComponent
{
    protected override void onCreated()
    {
        if (AppConfig.Language == ELanguage.AR && Node.Get<UISprite>() is not null) Node.LocalScale *= new Vector3(-1, 1, 1);
    }
}
