namespace Shared;

/// <summary>
/// The player's invitation code, the number of players who have used it, and whether the player has entered a code from somebody else.
/// </summary>
public sealed class FriendCodeData
{
    /// <summary>
    /// The level that an invited player must reach to count towards the rewards. Without this requirement, players could collect rewards by inviting
    /// their own second accounts.
    /// </summary>
    public const int MinInvitedLevel = 10;

    public string p_selfcode = "";
    public int p_invited_count;
    /// <summary>The rewards that the player has claimed. Each reward is identified by the number of invited friends that it requires.</summary>
    public List<byte> p_recvedlist = [];
    public bool p_submit_tag;

    public void init(string self_code, int invited_count, byte[] recved_invited_list, byte code_submit_tag)
    {
        p_selfcode = self_code;
        p_invited_count = invited_count;
        p_recvedlist = [.. recved_invited_list];
        updateTag(code_submit_tag);
    }

    public void addInvited(byte invited_id) => p_recvedlist.Add(invited_id);

    public void updateTag(byte code_submit_tag) => p_submit_tag = code_submit_tag == 1;
}
