/*
 * Fills the player's state on the server with relationships and chat lines, then opens the social
 * windows through the client's managers. The other people are bots, picked by a number that
 * BotPlayers.IdOf turns into a role ID, so the same number means the same person throughout. Bot 0
 * is the one who shares a private talk with the player.
 */
namespace StandIn;

/// <summary>Prepares friends, contacts, an ignored player and friend requests, with some chat messages.</summary>
public sealed class SampleFriends : IWindowSetup
{
    public bool CanOpen(string window) =>
        window is WndNameDefine.ROLE_INFO_WND or WndNameDefine.FRIEND_WND or WndNameDefine.SOCIAL_WND or WndNameDefine.GROUP_CHAT_WND or WndNameDefine.NOTICE;

    public void Prepare(Role role)
    {
        var now = role.Game.Now;
        // Makes the player's account a day older, since the news window is empty on the first day.
        role.State<RoleRecord>().CreationTime -= Season.Day;
        for (var i = 0; i < 6; i++)
        {
            var friend = BotPlayers.IdOf(i);
            role.AddRelationship(friend, FriendType.FRIEND);
            // Friends 1, 3 and 5 get one unopened present, the others none. The lookup relies on
            // the relationship added just above.
            role.RelationshipWith(friend, FriendType.FRIEND)!.UnopenedPresents = i % 2;
        }
        role.RelationshipWith(BotPlayers.IdOf(2), FriendType.FRIEND)!.LastSentDay = role.Game.Today;
        // Bot 0 is already a friend and becomes a contact as well.
        role.AddRelationship(BotPlayers.IdOf(0), FriendType.STRANGER);
        role.AddRelationship(BotPlayers.IdOf(7), FriendType.STRANGER);
        role.AddRelationship(BotPlayers.IdOf(8), FriendType.BLACKLIST);
        for (var i = 9; i < 12; i++) role.Relationships.ReceivedRequests[BotPlayers.IdOf(i)] = now;
        // The conversation is filed under bot 0 whoever speaks, while From and To swap. Times rise
        // by one second per line, from 60 to 57 seconds ago.
        foreach (var (i, (isOwn, text)) in talk.Index())
        {
            var (from, to) = isOwn ? (role.Id, BotPlayers.IdOf(0)) : (BotPlayers.IdOf(0), role.Id);
            Talks.Receive(role, BotPlayers.IdOf(0), new Line { Channel = (int)ChatChannelType.PRIVATE, From = from, To = to, Text = text, Time = now - 60 + i });
        }
        foreach (var (i, (isOwn, text)) in publicChat.Index())
            Talks.PostInPublic(role.Game, new Line { Channel = (int)ChatChannelType.WORLD, From = isOwn ? role.Id : BotPlayers.IdOf(i), Text = text, Time = now - 60 + i });
    }

    static readonly (bool IsOwn, string Text)[] talk =
    [
        (false, "Pumpkins are ripe, come by!"), (true, "How many is too many?"),
        (false, "You will know. There will be a cart, and you will be pulling it."), (true, "On my way. {#1}"),
    ];

    static readonly (bool IsOwn, string Text)[] publicChat =
    [
        (false, "Pumpkins are ripe, come by!"), (false, "Whoever left a goose in the infirmary: she has been discharged. She has left a bill of her own, and it is not small."),
        (true, "That was not a goose of mine. {#5}"), (false, "Honk, evidently."),
    ];

    public void Open(StandInHost host, string window, string arguments)
    {
        // The arguments are read as a bot's number: "0" inspects bot 0, while empty or non-numeric
        // text falls back to bot 5.
        if (window == WndNameDefine.ROLE_INFO_WND)
            RoleManager.Instance.send_inspect_role_base_generic_c2s(BotPlayers.IdOf(int.TryParse(arguments, out var number) ? number : 5));
        else if (window == WndNameDefine.NOTICE) NoticeManager.Instance.openNoticeWnd(false);
        else WindowSetups.Open(window, arguments);
    }
}
