/*
 * Plays the built-in friends over several visits and checks their stages, sleep, hearts, refusals
 * and scores. The constructor starts on the map for each test, and ComeBackAfter moves the clock
 * and restarts, so progress shows up as it would to a returning player. Friends are looked up by
 * nickname through Named, mostly afresh at each use, and requests go through Ask, which turns a
 * callback into a result.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using static ServerDatas.Friend;

namespace Zemvora2.Tests;

/// <summary>The friends that the game ships with, as the server plays them.</summary>
public sealed class LivingFriendsTests : GameTest
{
    public LivingFriendsTests()
    {
        StartOnMap(platform: Sns.Platform.YELKO);
        SendPlatformMessages();
    }

    /// <summary>
    /// Throws unless exactly one friend bears the name. Calling it again after a restart reads the
    /// current list and not a friend object kept from before.
    /// </summary>
    static Friend Named(string name) => AppFriendManager.Instance.Friends.Single(friend => friend.Nickname == name);

    static int IslandStageOf(string name)
    {
        StageFriendManager.Instance.GetStageIds(Named(name).PlatformId, out var stages);
        return stages[EWorldType.ISLAND];
    }

    void ComeBackAfter(TimeSpan time)
    {
        // The clock has to move before the restart, so that the new start already sees the time as
        // passed.
        Now += time;
        Restart();
        SendPlatformMessages();
    }

    [Fact]
    public void Those_who_are_awake_move_on_and_sleepers_wait_to_be_called()
    {
        Assert.Equal((5, 8), (IslandStageOf("Milo"), IslandStageOf("Otto")));
        Assert.Equal("나 잡아 봐요!", Named("Milo").MyWorld);
        var stars = Named("Milo").StarCount;

        ComeBackAfter(TimeSpan.FromDays(4.1));
        // Milo gains 8 stages in 4.1 days, from 5 to 13, while Otto in his deep sleep stays at 8.
        Assert.Equal((13, 8), (IslandStageOf("Milo"), IslandStageOf("Otto")));
        Assert.True(Named("Milo").StarCount > stars);
        Assert.Equal(
            [EFriendStatus.NORMAL, EFriendStatus.SLEEP, EFriendStatus.DEEP_SLEEP],
            [Named("Milo").Status, Named("준호").Status, Named("Otto").Status]
        );

        Assert.True(Ask(done => Named("Otto").TryWakeUp(done.Invoke)));
        Assert.False(Ask(done => Server.Instance.friend_wakeup(done, Named("Otto").PlatformId))); // it pays once
        // Single also proves that the refused second call left no second reward letter.
        Assert.Equal("2:0:500", Model.message_set.Values.Single(letter => letter.m_type == 1005).item_ids);

        ComeBackAfter(TimeSpan.FromDays(2.1));
        // Otto was woken before this gap, so he now moves from 8 to 9 and counts as awake.
        Assert.Equal((EFriendStatus.NORMAL, 9), (Named("Otto").Status, IslandStageOf("Otto")));
    }

    [Fact]
    public void A_request_is_answered_with_one_heart_a_little_later()
    {
        int HeartsFromMilo() =>
            Model.message_set.Values.Count(letter =>
                letter.sender.ToString() == $"{Named("Milo").UserId}" && letter.m_type == 1
            );
        // Counted before the request, because Milo may already have sent hearts; the checks below
        // compare against this number.
        var before = HeartsFromMilo();

        Assert.True(Ask(done => Named("Milo").TryRequestHeart(done.Invoke)));
        ComeBackAfter(TimeSpan.FromSeconds(10));
        Assert.Equal(before, HeartsFromMilo());

        // The first visit, a little over 11 minutes after the request, finds the heart. The
        // second, 11 minutes later, proves that the same request is not answered again.
        for (var visit = 0; visit < 2; visit++)
        {
            ComeBackAfter(TimeSpan.FromMinutes(11));
            Assert.Equal(before + 1, HeartsFromMilo());
        }
    }

    [Fact]
    public void A_refused_request_says_why_and_changes_nothing()
    {
        var milo = Named("Milo");
        // This heart succeeds and starts the waiting time that the next call runs into. It also
        // earns the one friendship point expected at the end.
        Assert.True(Ask(done => milo.TrySendHeart(done.Invoke)));

        milo.TrySendHeart(null);
        Assert.Contains("하트를 보내려면 조금 더 기다려야 합니다.", AnswerAlert());
        milo.TryDeepWakeUp(null);
        Assert.Contains("이미 깨어난 친구 입니다.", AnswerAlert());
        TestUser.Instance.Failures["LinkMessage"] = "abc";
        milo.TryRequestHeart(null);
        Assert.Contains("하트 요청하기에 실패했습니다.", AnswerAlert());

        Assert.Equal(1, milo.FriendshipPoint);
        // The failed request must not start the waiting time for requests, or the player would be
        // locked out without having asked.
        Assert.True(milo.CheckAvailableTime(ELastRequestTimeStyle.RequestHeart));
        Assert.False(SimpleLoading.IsActive());
    }

    [Fact]
    public void A_stages_ranking_shows_no_scores_of_the_other_worlds_stage_with_its_number()
    {
        var scores = StageFriendManager.Instance;
        // Both worlds load stage 20 into the same manager, one after the other, so scores kept by
        // stage number alone would show up in the second round.
        foreach (var world in (EWorldType[])[EWorldType.SPACE, EWorldType.ISLAND])
        {
            Assert.True(Ask(done => scores.UpdateFriendStageScore(world, 20, done)));
            scores.GetFriendStageScores(world, 20, out var shown);
            Assert.NotEmpty(shown);
            Assert.All(shown, score => Assert.Equal(Season.WorldTypeToSeason(world), score.season));
        }
    }

    [Fact]
    public void Friends_and_their_scores_are_forgotten_with_their_player()
    {
        var scores = StageFriendManager.Instance;
        scores.UpdateMyStageScore(EWorldType.ISLAND, 20, 50);
        Assert.True(Ask(done => scores.UpdateFriendStageScore(EWorldType.ISLAND, 20, done)));
        scores.GetFriendStageScores(EWorldType.ISLAND, 20, out var both);
        Assert.Equal([Me.Instance.UserId, $"{Named("Captain Marmalade").UserId}"], both.Select(score => score.user_id));

        // An answer that carries another user id stands for a change of player, and the scores
        // loaded above must go with the old one.
        Assert.True(Model.ParseServerResponse(0, """{"data": {"user_info": {"id": "999"}}}"""));

        Assert.False(scores.HasFriendStageScores(EWorldType.ISLAND, 20));
    }
}
