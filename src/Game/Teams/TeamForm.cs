/*
 * Keeps a working copy of a team's settings while the captain edits them. Begin copies the values
 * out of a TeamData, each click changes a field and then calls Show to redraw, and the owning page
 * reads the public properties when it saves. Nothing here writes back to the TeamData. A new badge
 * arrives as a TEAM_BADGE_SELECT message from the badge popup.
 */
namespace Hedgerow;

/// <summary>The settings of a team that its captain can change: badge, description, and who may join.</summary>
public sealed class TeamForm : Component
{
    /// <summary>The minimum levels for joining that the captain can choose from.</summary>
    static readonly int[] _levelLimits = [0, 100, 200];

    [Node("Badge/Img_TeamHead")] Image Img_TeamHead = null!;
    [Node("Badge/Btn_ChangeHead")] MyButton Btn_ChangeHeadBtn = null!;
    [Node("Describe/Ipt_Desc")] TextInput Ipt_CreateTeamDesc = null!;
    [Node("Entry/Value/Txt_Value")] Label Txt_JoinLimit = null!;
    [Node("Entry/Value/Btn_Reduce")] MyButton Btn_JoinLimitReduce = null!;
    [Node("Entry/Value/Btn_Add")] MyButton Btn_JoinLimitAdd = null!;
    [Node("Level/Value/Txt_Value")] Label Txt_LvLimit = null!;
    [Node("Level/Value/Btn_Reduce")] MyButton Btn_LvLimitReduce = null!;
    [Node("Level/Value/Btn_Add")] MyButton Btn_LvLimitAdd = null!;

    /// <summary>
    /// Index into _levelLimits, not a level. Begin turns a minimum that isn't in the list, such as
    /// 150, into index 0.
    /// </summary>
    int level;

    public string Description => Ipt_CreateTeamDesc.Text;

    public int Badge { get; private set; } = 1;

    public int MinLevel => _levelLimits[level];

    public bool IsOpen { get; private set; }

    /// <summary>Shows the current settings of a team.</summary>
    public void Begin(TeamData team)
    {
        (Badge, IsOpen, level) = (team.badge, team.isopen, Math.Max(Array.IndexOf(_levelLimits, team.min_lv), 0));
        Ipt_CreateTeamDesc.Text = team.des ?? "";
        Show();
    }

    protected override void Started()
    {
        Ipt_CreateTeamDesc.LimitLength(PlayerText.MaxDescriptionLength);
        Btn_ChangeHeadBtn.Clicked += () => GameManager.instance.Window.ShowWindow(nameof(Page_TeamSelectTeamBadge), [Badge]);
        // Both buttons share one handler because the setting has only two values.
        Btn_JoinLimitReduce.Clicked += ChangeEntry;
        Btn_JoinLimitAdd.Clicked += ChangeEntry;
        // Adding length minus one steps back without a negative index: from 0, (0 + 2) % 3 gives
        // 2.
        Btn_LvLimitReduce.Clicked += () => ChangeLevel(_levelLimits.Length - 1);
        Btn_LvLimitAdd.Clicked += () => ChangeLevel(1);
        this.Subscribe<int>(DispatcherName.TEAM_BADGE_SELECT, badge =>
        {
            Badge = badge;
            Show();
        });
    }

    void ChangeEntry()
    {
        IsOpen = !IsOpen;
        Show();
    }

    /// <summary>Changes the minimum level. It can't be higher than the player's own level.</summary>
    void ChangeLevel(int steps)
    {
        int next = (level + steps) % _levelLimits.Length;
        // A refused step leaves the index alone. At level 150, going up from 100 is refused
        // because 200 is too high.
        if (TeamManager.instance.GetSelfLv() < _levelLimits[next]) Permanent_FloatTips.Say("team_build_tips1", _levelLimits[next]);
        else level = next;
        Show();
    }

    void Show()
    {
        CommonHelper.LoadTeamBadge(Img_TeamHead, Badge);
        Txt_JoinLimit.SetStr(IsOpen ? "team_open" : "team_needcheck");
        Txt_LvLimit.Text = $"{MinLevel}";
    }
}
