/*
 * Reads and writes the player's record of the team treasure, which is looked up by event type and
 * may be absent. Getters then return a fallback, so callers needn't check for null. Setters pass
 * the record and an edit to Change. Several first compare the new value with their getter and skip
 * Change if nothing differs, which means that the fallback counts as the current value when there
 * is no record.
 */
namespace Hedgerow;

/// <summary>The player's progress in the team treasure.</summary>
public sealed partial class UserDataManager
{
    UserActivityInfo_TeamCollection? TeamCollection => GetUserActivityInfo<UserActivityInfo_TeamCollection>(EActivityType.TeamCollection);

    /// <summary>
    /// The run number is used only for a new record. If the record found belongs to run 3 and 4 is
    /// passed, the one of run 3 is returned, so callers have to compare cycling themselves.
    /// </summary>
    public UserActivityInfo_TeamCollection GetTeamCollectionActivityData(int cycling) =>
        TeamCollection ?? Begin(EActivityType.TeamCollection, new UserActivityInfo_TeamCollection { cycling = cycling });

    public UserActivityInfo_TeamCollection? GetTeamCollectionActivityData() => TeamCollection;

    /// <summary>
    /// Searches by run as well as type, and returns null instead of beginning a record.
    /// </summary>
    public UserActivityInfo_TeamCollection? GetTeamCollectionActivityDataIgnoreNull(int cycling) =>
        GetUserActivityInfo<UserActivityInfo_TeamCollection>(EActivityType.TeamCollection, cycling);

    public void SetTeamCollectionActivityData(UserActivityInfo_TeamCollection info) => SetUserActivityInfo(EActivityType.TeamCollection, info);

    public int GetTeamCollectionActivityScore() => TeamCollection?.Score ?? 0;

    public void SetTeamCollectionActivityScore(int score) => Change(TeamCollection, info => info.Score = score);

    /// <summary>
    /// Adds to the score rather than replacing it: 10 plus 5 gives 15.
    /// </summary>
    public void AddTeamCollectionActivityScore(int score) => Change(TeamCollection, info => info.Score += score);

    public int GetTeamCollectionActivityLastTeamScore() => TeamCollection?.LastTeamScore ?? 0;

    public void SetTeamCollectionActivityLastTeamScore(int score) => Change(TeamCollection, info => info.LastTeamScore = score);

    /// <summary>
    /// True without a record, unlike the red dot, so a missing record reads as a page that was
    /// already shown.
    /// </summary>
    public bool GetIsShowTeamCollectionOpenPage() => TeamCollection?.IsShowOpenPage ?? true;

    public void SetIsShowTeamCollectionOpenPage(bool isShow)
    {
        if (GetIsShowTeamCollectionOpenPage() != isShow) Change(TeamCollection, info => info.IsShowOpenPage = isShow);
    }

    public bool GetIsShowTeamCollectionActivityPage() => TeamCollection?.IsShowedActivityPage ?? true;

    public void SetIsShowTeamCollectionActivityPage(bool isShow)
    {
        if (GetIsShowTeamCollectionActivityPage() != isShow) Change(TeamCollection, info => info.IsShowedActivityPage = isShow);
    }

    public bool GetTeamCollectRedDot() => TeamCollection?.IsShowRedRot ?? false;

    public void SetTeamCollectRedDot(bool isShow)
    {
        if (GetTeamCollectRedDot() != isShow) Change(TeamCollection, info => info.IsShowRedRot = isShow);
    }

    /// <summary>Required scores of the team boxes that the player has opened.</summary>
    public List<int> GetTeamCollectBoxAwardProgress() => TeamCollection?.TeamAwards ?? [];

    /// <summary>
    /// Boxes are identified by their required score, not by their index. Without a record, the list
    /// is empty and no box counts as claimed.
    /// </summary>
    public bool CheckTeamCollectBoxAwardProgressIsClaimed(int progress) => GetTeamCollectBoxAwardProgress().Contains(progress);

    public void SetTeamCollectBoxAwardProgress(int progress)
    {
        // The check keeps a score from being added twice: passing 50 again leaves a single 50 in
        // the list.
        if (!CheckTeamCollectBoxAwardProgressIsClaimed(progress)) Change(TeamCollection, info => info.TeamAwards.Add(progress));
    }

    public string GetTeamCollectTeamID() => TeamCollection?.TeamID ?? "";

    public void SetTeamCollectTeamID(string teamId) => Change(TeamCollection, info => info.TeamID = teamId);

    public bool GetTeamCollectIsCliamedFinalAwards() => TeamCollection?.IsClaimedPersonalAward ?? false;

    /// <summary>
    /// Calls Change even if the value stays the same, as the setters without a comparison do.
    /// </summary>
    public void SetTeamCollectIsCliamedFinalAwards(bool isClaimed) => Change(TeamCollection, info => info.IsClaimedPersonalAward = isClaimed);

    public bool GetTeamCollectIsBlack() => TeamCollection?.IsBlack ?? false;

    public void SetTeamCollectIsBlack(bool isBlack)
    {
        if (GetTeamCollectIsBlack() != isBlack) Change(TeamCollection, info => info.IsBlack = isBlack);
    }

    public bool GetTeamCollectIsCompleteOver() => TeamCollection?.IsCompleteOver ?? false;

    public void SetTeamCollectIsCompleteOver(bool isOver) => Change(TeamCollection, info => info.IsCompleteOver = isOver);

    public bool GetTeamCollectIsShowedTimeOverRedRot() => TeamCollection?.IsShowedTimeOverRedRot ?? false;

    public void SetTeamCollectIsShowedTimeOverRedRot(bool isShowed) => Change(TeamCollection, info => info.IsShowedTimeOverRedRot = isShowed);
}
