namespace Hedgerow;

/// <summary>What a captain says about a team: its badge, a few words, and who may join.</summary>
public sealed class TeamForm : Component
{
    /// <summary>Levels from which on players may join.</summary>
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

    int level;

    public string Description => Ipt_CreateTeamDesc.Text;

    public int Badge { get; private set; } = 1;

    public int MinLevel => _levelLimits[level];

    public bool IsOpen { get; private set; }

    /// <summary>Shows a team as it is.</summary>
    public void Begin(TeamData team)
    {
        (Badge, IsOpen, level) = (team.badge, team.isopen, Math.Max(Array.IndexOf(_levelLimits, team.min_lv), 0));
        Ipt_CreateTeamDesc.Text = team.des ?? "";
        Show();
    }

    protected override void Started()
    {
        Ipt_CreateTeamDesc.TakeAtMost(PlayerText.LongestDescription);
        Btn_ChangeHeadBtn.Clicked += () => GameManager.instance.Window.ShowWindow(nameof(Page_TeamSelectTeamBadge), [Badge]);
        Btn_JoinLimitReduce.Clicked += ChangeEntry;
        Btn_JoinLimitAdd.Clicked += ChangeEntry;
        Btn_LvLimitReduce.Clicked += () => ChangeLevel(_levelLimits.Length - 1);
        Btn_LvLimitAdd.Clicked += () => ChangeLevel(1);
        this.Hear<int>(DispatcherName.TEAM_BADGE_SELECT, badge =>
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

    /// <summary>Nobody asks for more than they have reached themselves.</summary>
    void ChangeLevel(int steps)
    {
        int next = (level + steps) % _levelLimits.Length;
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
