/*
 * Lets two accounts play in turn against the same server and checks what each finds of the other:
 * word, stage, ranking and letters. PlayAs rewrites the people data and starts again as the given
 * person, so a step's effects reach the other player through the server. The turns build on each
 * other and cannot be reordered.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2.Tests;

/// <summary>Two people who name each other as friends take turns on one server.</summary>
public sealed class TwoPlayersTests : GameTest
{
    /// <summary>
    /// Throws unless exactly one friend has played, and reads the list anew because each PlayAs
    /// starts over.
    /// </summary>
    static Friend Other => AppFriendManager.Instance.PlayingFriends.Single();

    void PlayAs(string me, string friend)
    {
        WritePeople(
            $$"""
            {"enabled": true, "user_id": "{{me}}", "nickname": "{{me}}",
             "app_friends_info": [{"user_id": "{{friend}}", "nickname": "{{friend}}"}]}
            """
        );
        StartOnMap(platform: Sns.Platform.YELKO);
        SendPlatformMessages();
    }

    static ClientDatas.Message LetterOf(EMessageType type)
    {
        MessageManager.Instance.GetMessages(out var letters);
        return letters.Single(letter => letter.MessageType == type);
    }

    static List<string> RankedOn(int stage)
    {
        // The scores must be fetched before they can be read, and the returned ids keep the
        // manager's order.
        Assert.True(
            Ask(done => StageFriendManager.Instance.UpdateFriendStageScore(EWorldType.ISLAND, stage, done.Invoke))
        );
        StageFriendManager.Instance.GetFriendStageScores(EWorldType.ISLAND, stage, out var scores);
        return [.. scores.Select(score => score.user_id)];
    }

    [Fact]
    public void They_see_each_others_progress_and_word_and_answer_requests()
    {
        PlayAs("anna", "ben");
        // Anna names "ben" as a friend, but he has not yet entered the game, so he is not among
        // the playing friends.
        Assert.Empty(AppFriendManager.Instance.PlayingFriends);
        Clear(1);
        Assert.True(Ask(done => Me.Instance.SetMyWord("Hello", () => done(true))));

        PlayAs("ben", "anna");
        Assert.Equal(("Hello", 2), (Other.MyWorld, PopupSendHeart.GetAppFriendStage("anna", EWorldType.ISLAND)));
        // Ben has not won stage 1 yet, so Anna stands there alone; after his win both are listed.
        Assert.Equal([$"{Other.UserId}"], RankedOn(1));
        Clear(1);
        Assert.True(Ask(done => Other.TryRequestHeart(done.Invoke)));

        PlayAs("anna", "ben");
        Assert.Equal([$"{Other.UserId}", Me.Instance.UserId], RankedOn(1));
        var request = LetterOf(EMessageType.HEART_REQUEST);
        Assert.Equal("ben", request.SenderNickname);
        Assert.True(Ask(done => request.TryAccept(done.Invoke)));

        PlayAs("ben", "anna");
        // Accepting the request is what sends the heart, which Ben finds as a letter on his next
        // turn.
        Assert.Equal("anna", LetterOf(EMessageType.HEART_SEND).SenderNickname);
    }
}
