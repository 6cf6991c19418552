/*
 * Turns a row of the guild shop's table into a shop item with a daily purchase limit.
 */
namespace Client;

public sealed partial class MallVo
{
    public MallVo(guild_mall_protoItem row)
        : this(row.id, row.mallid, row.mallnum, row.pricecount, row.pricetype, GuildManager.Instance.GetHadBoughtTimes, GuildManager.Instance.send_guild_mall_buy_c2s)
    {
        (p_limittype, p_limitcount) = (MallLimitType.DAY, row.pricetimes);
        // The lock is worked out once, on creation. Testing for a guild first means that guild
        // data is read only if there is a guild.
        p_isLock = !GuildManager.Instance.isHaveGuild() || GuildManager.Instance.getData().p_guild_level < row.level;
        p_LockStr = Text("GUILD_SHOP_NEED_GRADE_STR", row.level);
    }
}
