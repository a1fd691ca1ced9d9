/*
 * Registers a recording service, plays one hinted move in level 6, ends the level with no stars
 * and checks what the service was told.
 */
using MatchThree;

namespace Hedgerow.Tests;

public sealed class LevelReportTests
{
    [Fact]
    public void Services_are_informed_about_the_course_of_a_level()
    {
        using var game = new LevelGame(6);
        var service = new TestService();
        // Joins the list before the move, so that it is there when the end is reported.
        SDKManager.instance.SDKList.Add(new Node("Service").Add(service));
        game.PlayHint();
        game.Settle();
        LevelGame.End(stars: 0, score: 12);

        (MissionTypeEnum goal, int total) = LevelGame.Rules.getMissionTarget().GetAt(0);
        Assert.Equal(ERecordSundryType.关卡结束类型_胜利, service.End);
        Assert.Equal((6, 0, 1), (service.Level!.level_id, service.Level.star, service.Level.use_step));
        // Collected and needed pieces of the first goal, compared with the rules' own count.
        Assert.Equal((LevelGame.Rules.getMissionProgress()[goal], total), service.Level.target1);
        Assert.InRange(service.Level.use_time, 2, 30);
        Assert.Equal(12, service.ScoreWithoutStar);
    }

    /// <summary>
    /// Keeps the latest values it receives, for the test to read after the level has ended.
    /// </summary>
    sealed class TestService : SDKBase
    {
        public ERecordSundryType End;
        public LevelEndRecord? Level;
        public int ScoreWithoutStar;

        public override void RecordLevelEnd(ERecordSundryType endType, LevelEndRecord level) => (End, Level) = (endType, level);

        /// <summary>
        /// Keeps only the score that was reached, not the target.
        /// </summary>
        public override void RecordOneStarError(int level_id, int target, int result) => ScoreWithoutStar = result;
    }
}
