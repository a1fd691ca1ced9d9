using MatchThree;

namespace Hedgerow;

/// <summary>In some levels, the hedgehog helps when enough pieces of one colour have been collected.</summary>
public sealed partial class Page_Battle
{
    const float FlashTime = 0.05f, ReleaseTime = 0.45f;

    [Node("SafePanel/Top/Tran_SkillBar")] MotionPlayer Tran_SkillBar = null!;
    [Node("SafePanel/Top/Tran_SkillBar/Sld_Skill")] ProgressBar Sld_Skill = null!;
    [Node("SafePanel/Top/Tran_SkillBar/Img_Collection")] Image Img_Collection = null!;
    [Node("SafePanel/Top/Tran_SkillBar/Img_Collection/Img_Collection_Light")] Image Img_Collection_Light = null!;
    [Node("SafePanel/Top/Tran_SkillBar/Img_SkillIcon")] Image Img_SkillIcon = null!;
    [Node("SafePanel/Top/Tran_SkillBar/Tran_SkillEffect")] Node Tran_SkillEffect = null!;
    [Node("SafePanel/Top/Tran_SkillBar/Count/Txt_OwnCollection")] Label Txt_OwnCollection = null!;
    [Node("SafePanel/Top/Tran_SkillBar/Count/Txt_MaxCollection")] Label Txt_MaxCollection = null!;

    /// <summary>Number of pieces that have arrived since the skill was last used.</summary>
    int ownCollection;

    static string SkillSprite(int skillType) => (SkillTypeEnum)skillType switch
    {
        SkillType_Create_HorVerEffect => "Effect_Vertical",
        SkillType_Create_BombEffect => "Effect_Bomb",
        SkillType_Create_ColorEffect => "Effect_Color",
        SkillType_Create_BombLineEffect => "prop_bomb_line",
        SkillType_Create_FishEffect => "Effect_Fish",
        _ => "",
    };

    void ListenToSkill()
    {
        this.Subscribe<int>(DispatcherName.BATTLE_SINGLE_COLLECTION_UPDATE, turn => UpdateCollection(turn, hits: true));
        this.Subscribe<int>(DispatcherName.BATTLE_SINGLE_COLLECTION_UPDATE_NO_FLY, turn => UpdateCollection(turn, hits: false));
        this.Subscribe<Action>(DispatcherName.BATTLE_PLAY_SKILL, PlaySkill);
    }

    void SetMatchSkillInfo()
    {
        if (_levelConfig.SkillType != 0)
            Director.increaseSkill((SkillTypeEnum)_levelConfig.SkillType, (PiecesType)_levelConfig.CollectPiecesType, _levelConfig.CollectPiecesAmount);
    }

    void LoadCollectionInfo()
    {
        Tran_SkillBar.Node.IsActive = _levelConfig.SkillType != 0;
        if (_levelConfig.SkillType == 0) return;
        string piece = BattleHelper.GetBattleSkillIcon((PiecesType)_levelConfig.CollectPiecesType);
        SpriteLoader.instance.LoadSprite(Img_Collection, piece);
        SpriteLoader.instance.LoadSprite(Img_Collection_Light, piece);
        SpriteLoader.instance.LoadSprite(Img_SkillIcon, SkillSprite(_levelConfig.SkillType));
        Img_Collection_Light.Node.IsActive = false;
        Txt_MaxCollection.Text = $"/{_levelConfig.CollectPiecesAmount}";
        ResetCollectionInfo(Director.getSkillPiecesCollectedCount());
    }

    void ResetCollectionInfo(int own)
    {
        ShowCollection(own);
        Tran_SkillEffect.IsActive = false;
        ResetSkillNoticeInfo();
    }

    /// <summary>Counts a piece that has arrived. Pieces that were already flying when the skill was used no longer count.</summary>
    void UpdateCollection(int turn, bool hits)
    {
        if (turn != Battle.SkillTurnCount) return;
        int most = _levelConfig.CollectPiecesAmount;
        // Surplus pieces still arrive, but the rules have not counted them.
        if (ownCollection < Director.getSkillPiecesCollectedCount()) ShowCollection(ownCollection + 1);
        if (hits)
        {
            Node light = Img_Collection_Light.Node;
            light.IsActive = true;
            // The icon stays lit while pieces arrive faster than it goes out.
            light.World.Tweens.KillAll(light);
            Tween.Delay(light, FlashTime, () => light.IsActive = false);
        }
        bool isNear = ConfigUtil.GetGlobalInt("SkillMascotExcitedOffset") >= most - ownCollection;
        if (isNear && !Tran_SkillEffect.IsActive) Tran_SkillBar.Play("BattleSkillNotice_Anim");
        else if (hits && !isNear) Tran_SkillBar.Play("hit");
        Tran_SkillEffect.IsActive = isNear;
    }

    /// <summary>Plays the hedgehog's animation, then uses the skill on the board.</summary>
    void PlaySkill(Action onComplete)
    {
        Tran_Mascot.React("cheer");
        ShowCollection(_levelConfig.CollectPiecesAmount);
        // Pieces that arrive during the animation count for the next time.
        ownCollection = 0;
        Tween.Delay(Battle.Attempt, ReleaseTime, () =>
        {
            onComplete();
            ResetCollectionInfo(ownCollection);
        });
    }

    void ShowCollection(int own)
    {
        ownCollection = own;
        Txt_OwnCollection.Text = $"{own}";
        Sld_Skill.GlideTo((float)own / Math.Max(_levelConfig.CollectPiecesAmount, 1), 0.15f);
    }

    void ResetSkillNoticeInfo() => Tran_SkillBar.Reset();
}
