/*
 * Creates a real team through the server, then hands the game a made-up login reply that fills the
 * team with members and chat. The order matters: the request needs the channel online, and the
 * reply needs the id of the team that was created. Names and texts are picked by index, so the
 * same count gives the same content apart from times and the id.
 */
using Engine;
using Hedgerow;

namespace PictureTool;

/// <summary>A sample team for testing the layout: names and texts of all lengths and scripts, and every kind of chat entry.</summary>
static class TeamSample
{
    static readonly string[] Names = ["Mossy Mole", "Li", "WWWWWWWWWWWWWWWW", "花园里的小刺猬", "Анастасия Петрова", "iiiiiiiiiiiiiiii", "<b>Bold</b>", "정원사 친구들"];

    static readonly string[] Texts =
    [
        "Finished the greenhouse! Anyone else already at level 240?", "Yes",
        "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW", "草莓今天真香，我们一起去花园里摘草莓吧，还有谁想来一起玩这一关？",
        "Кто-нибудь видел мой второй сапог? Я искал его весь день, но так и не нашёл.",
        "<color=#ff0000>Not red</color> and <size=200>not large", string.Concat(Enumerable.Repeat("A long story about a snail. ", 17)),
    ];

    /// <summary>Creates the team on the server, because the game leaves unknown teams. Only the game sees its other members, up to fifty,
    /// and the given number of chat messages.</summary>
    public static void Join(World world, int count)
    {
        // A count of 1 gives the short name and also leaves out the requests, events and gifts
        // below.
        string name = count == 1 ? "Wild Roses" : "WWWWWWWWWWWWWWWW";
        const int badge = 14;
        Player.WaitFor(world, static () => TeamManager.instance.IsOnline, "the channel for teams");
        WebSocketWrapper.instance.RequsetCreateTeam(name, "", badge, minLevel: 0, isOpen: true, static _ => { });
        Player.WaitFor(world, static () => TeamManager.instance.IsInTeam, "the team");
        long now = TimeManager.instance.NowTimestamp * 1000;
        var welcome = new Proto_LoginSocketResp
        {
            team_id = TeamManager.instance.MyTeamData!.TeamId, team_name = name, badge = badge,
            member_id = "0", energy_request_cd = 14_400_000, joined_team_count = 1, join_team_ts = 1,
        };
        // Member 0 has the member_id of the reply itself, so the player is the first member.
        // Levels fall by 7 each, from 1284 to 941 for the fiftieth.
        for (int i = 0; i < Math.Min(count, 50); i++) welcome.member_list.Add(new MemberData
        {
            member_id = $"{i}", name = Names[i % Names.Length], lv = 1284 - i * 7, is_mg = i == 0, is_online = i % 3 == 0,
            help_count = i * 40, avatar = i % 2 == 0 ? "Head_mole" : "Head_rabbit", user_tag = i % 5 == 1 ? UserTag.Pass : 0,
        });
        // Runs from the newest message to the oldest: with a count of 3, index 3 lies 10,000,000
        // before now, index 2 12,000,000 and index 1 14,000,000. Senders cycle through the first
        // four names, whose ids match the members above.
        for (int i = count; i > 0; i--) welcome.chat_history.Add(new ChatWordsData
        {
            chat_index = i, ts = now - (count - i + 5) * 2_000_000L, from_id = $"{i % 4}", from_name = Names[i % 4],
            content = Texts[i % Texts.Length], avatar = "Head_frog", user_tag = i % 4 == 1 ? UserTag.Pass : 0,
        });
        if (count > 1)
        {
            // These entries lie at most 3000 before now, so they are later than every chat
            // message, and their times rise in the order they are added.
            welcome.energy_request_history.Add(new EnergyRequestData
            {
                ts = now - 3000, from_id = "2", from_name = Names[2], avatar = "Head_robin", count = 3, max_count = 5,
            });
            welcome.energy_request_history.Add(new EnergyRequestData { ts = now - 2500, from_id = "0", from_name = Names[0], count = 1, max_count = 5 });
            welcome.event_history.Add(new EventTeamData { ts = now - 2000, from_id = "3", from_name = Names[3], type = EventTeamData.Joined });
            welcome.iapbox_history.Add(new BattlePassGiftData
            {
                ts = now - 1000, expired_ts = now + 9_000_000, from_id = "1", from_name = Names[1], award = "Gold=20", box_id = "1",
            });
            welcome.request_team_history.Add(new RequestJoinTeamData { ts = now, request_id = "1", name = Names[2], lv = 182, avatar = "Head_rabbit" });
        }
        UserDataManager.instance.SetUserName("Fern");
        // Registered before OnLoginSuccess so that a refresh during the login is caught too. Each
        // refresh puts the sample members and their number back, and the listener stays registered
        // after Join returns.
        MessageDispatcher.AddListener(DispatcherName.REFRESH_TEAM_INFO, _ =>
        {
            MyTeamData team = TeamManager.instance.MyTeamData!;
            team.SetMemberDatas(welcome.member_list);
            team.TeamInfo.member_num = welcome.member_list.Count;
        });
        TeamManager.instance.OnLoginSuccess(welcome);
    }
}
