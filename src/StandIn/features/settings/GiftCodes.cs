namespace StandIn;

/// <summary>Codes for gifts, which the operators publish from time to time. Each role can use each code once.</summary>
public sealed class GiftCodes : IFeature
{
    const int MaxTries = 10;

    static readonly Dictionary<string, rw[]> codes = new(StringComparer.OrdinalIgnoreCase)
    {
        ["LAMPLIGHT"] = [new rw(Things.Gold, 200, 0), new rw(Things.Glass, 500, 0)],
        ["TINHOLM"] = [new rw(Things.TavernTicket, 2, 0), new rw(Things.HoneyCake, 5, 0)],
        ["KETTLE"] = [new rw(Things.Stamina, 60, 0), new rw(Things.Splint, 3, 0)],
    };

    public void Register(Routes on) => on.Msg<giftcard_get_c2s>((role, ask) =>
    {
        var used = role.State<UsedCodes>();
        var code = ask.cardstr.Trim().ToUpperInvariant();
        Refusal.If(role.Today<Tries>().Count >= MaxTries, Refusal.DailyLimitReached);
        if (!codes.TryGetValue(code, out var worth) || used.Codes.Contains(code))
        {
            role.Today<Tries>().Count++;
            role.Send(new giftcard_errno_s2c(worth is null ? Refusal.InvalidText : Refusal.CodeIsUsed));
            return;
        }
        used.Codes.Add(code);
        role.Give(worth);
        role.Send(new giftcard_rewards_s2c(worth));
    });

    public sealed class UsedCodes
    {
        public List<string> Codes = [];
    }

    public sealed class Tries
    {
        public int Count;
    }
}
