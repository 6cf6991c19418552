/*
 * Keeps the players that the user has liked and the number of likes the user has received. The
 * initial message replaces both, and later messages change one or the other. A new count is
 * published as LIKEUPDATE, while changes to the list publish nothing.
 */
namespace Client;

public sealed partial class LikeManager : BaseManager<LikeManager>
{
    List<long> m_likeList = [];
    int likeCount;

    public bool isTestLike(long roleid) => m_likeList.Contains(roleid);

    public int getLikeCount() => likeCount;

    public void recv_like_init_s2c(like_init_s2c msg)
    {
        m_likeList = [.. msg.liked_roleids];
        SetCount(msg.be_liked_times);
    }

    public void recv_like_update_be_liked_times_s2c(like_update_be_liked_times_s2c msg) => SetCount(msg.be_liked_times);

    /// <summary>Shows a message that the like was counted. <see cref="recv_like_add_liked_role_s2c"/> updates the list of liked players.</summary>
    public void recv_like_do_success_s2c(like_do_success_s2c msg)
    {
        Notify("LIKESUC_STR");
        // LikeCon responds by adding one to its shown count and setting the liked sprite itself.
        Event.LIKESUC.Publish(msg.roleid);
    }

    public void recv_like_add_liked_role_s2c(like_add_liked_role_s2c msg) => m_likeList.Add(msg.roleid);
    public void recv_like_clear_liked_role_s2c(like_clear_liked_role_s2c msg) => m_likeList.Clear();

    void SetCount(int count)
    {
        likeCount = count;
        Event.LIKEUPDATE.Publish(count);
    }
}
