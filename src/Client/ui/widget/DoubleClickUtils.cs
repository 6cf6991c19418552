namespace Client;

/// <summary>Distinguishes single from double clicks. Waits 0.3 seconds before reporting a click, to see whether a second one follows.</summary>
public sealed class DoubleClickUtils(DoubleClickUtils.Handler handler)
{
    const int DoubleClickMilliseconds = 300;

    public delegate void Handler(object obj, bool isDouble);

    object? m_clickObj;
    bool m_isDouble;
    int m_scheIndex;

    public void onClick(object obj)
    {
        if (m_scheIndex != 0 && ReferenceEquals(obj, m_clickObj))
        {
            m_isDouble = true;
            return;
        }
        // Cancels an earlier click on a different object. That click is never reported.
        if (m_scheIndex != 0) Global.schedulerMgr.unregister(m_scheIndex);
        (m_clickObj, m_isDouble) = (obj, false);
        m_scheIndex = Global.schedulerMgr.register((_, _) => handlerClick(), DoubleClickMilliseconds, false);
    }

    void handlerClick()
    {
        var (obj, isDouble) = (m_clickObj!, m_isDouble);
        Global.schedulerMgr.unregister(m_scheIndex);
        m_clickObj = null;
        m_isDouble = false;
        m_scheIndex = 0;
        handler(obj, isDouble);
    }
}
