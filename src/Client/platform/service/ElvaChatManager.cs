namespace Client;

/// <summary>The chat with the customer service.</summary>
public sealed class ElvaChatManager
{
    static ElvaChatManager? m_instance;

    public static ElvaChatManager Instance => m_instance ??= new ElvaChatManager();

    public bool IsLoggedIn { get; set; }

    public void logout() => IsLoggedIn = false;
}
