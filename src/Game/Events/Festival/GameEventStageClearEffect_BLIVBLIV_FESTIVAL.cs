/*
 * Shows how a stage changed the player's place in the festival group, next to one neighbour in the
 * ranking. SetView finds the player and the neighbour in the member list, chooses one of three
 * scenes, fills a left and a right side and starts the coroutine that reveals the texts after a
 * short delay. It returns false when there is no group, no entry for the player or no neighbour to
 * show. The labels are hidden before these checks, so an early return leaves no old text on
 * screen.
 */
using KZMFramework;
using Zemvora2.ClientDatas;
using static KZMGameEventMachine.GameEventGroupComponent;

namespace Zemvora2;

/// <summary>In a stage's result: the player passes a neighbour of the festival, leads, or stays behind.</summary>
public sealed partial class GameEventStageClearEffect_BLIVBLIV_FESTIVAL : GameEventStageClearEffectBase
{
    const int LastBox = 5,
        PlainFrame = 4,
        LastMedal = 10;
    const double MessageDelay = 0.25;

    public override bool SetView(GameResult result)
    {
        ShowTexts(false);
        if (GameEventMachine_BLIVBLIV_FESTIVAL.Current?.GroupComponent is not { Members: { } members } group)
            return false;
        if (members.Find(member => member.IsMyData) is not { } me)
            return false;
        if (group.OldRank == 0 && me.Score == 0)
            return false; // the player was entered only after this stage

        // A smaller number is a better rank: going from 4 to 2 is overtaking, going from 2 to 2 is
        // not.
        var hasOvertaken = me.Rank < group.OldRank;
        var isAhead = hasOvertaken || me.Rank == 1;
        var otherRank = isAhead ? me.Rank + 1 : me.Rank - 1;
        // The index rests on Members being in rank order without gaps. A player now at rank 2 who
        // has overtaken is paired with rank 3, at index 2; one who stays at rank 3 is paired with
        // rank 2, at index 1. A leader who is alone in the group has no neighbour, and nothing is
        // shown.
        if (members.ElementAtOrDefault(otherRank - 1) is not { } other)
            return false;

        // Overtaking is tested first, so a climb to rank 1 plays "turnaround", and "rank1" is left
        // for a lead that was held. The last message asks for one point more than the gap: 120
        // against 100 gives 21.
        var (scene, message) = (hasOvertaken, isAhead) switch
        {
            (true, _) => ("turnaround", "GAMEEVENT_BLIVBLIV_MSG_TURNAROUND".Locale(other.Name)),
            (_, true) => ("rank1", "GAMEEVENT_BLIVBLIV_MSG_RANK1".Locale()),
            _ => ("stay", "GAMEEVENT_BLIVBLIV_MSG_STAY".Locale(other.Rank, other.Score - me.Score + 1)),
        };
        DB_Effect.GotoAndPlay(scene);
        TXT_Message.Text = message;
        // The better placed of the two stands on the right, so the player changes sides with the
        // outcome. The box names belong to the sides, while the portraits below belong to the
        // persons.
        ShowSide(isAhead ? other : me, TXT_leftRank, ABC_leftMedal, TXT_leftCount, "box_other");
        ShowSide(isAhead ? me : other, TXT_rightRank, ABC_rightMedal, TXT_rightCount, "box_me");
        ShowPortrait("me", OBJ_ProfileMe, me.Rank);
        ShowPortrait("other", OBJ_ProfileOther, other.Rank);
        UMG_Me.SetImage(Me.Instance.ProfileImageUrl);
        UMG_Other.SetImage(other.ProfileUrl);
        Run(Co_ShowMessage());
        return true;
    }

    void ShowSide(MemberData member, Label rank, AbcSprites medal, Label count, string box)
    {
        rank.Text = $"{member.Rank}";
        medal.GotoAndStop($"r{Math.Min(member.Rank, LastMedal)}");
        count.Text = "ITEM_COUNT".Locale(member.Score.ToCommaString());
        // Ranks 1 to 5 have a box animation of their own; from 6 on they share "other".
        DB_Effect.GotoAndPlayWithArmature(box, member.Rank <= LastBox ? $"r{member.Rank}" : "other");
    }

    void ShowPortrait(string whose, SceneObject portrait, int rank)
    {
        DB_Effect.ChangeBoneDisplay($"portrait_{whose}", portrait);
        DB_Effect.GotoAndPlayWithArmature($"frame_{whose}", $"r{Math.Min(rank, PlainFrame)}");
    }

    IEnumerator Co_ShowMessage()
    {
        yield return Wait.Seconds(MessageDelay);
        ShowTexts(true);
    }

    void ShowTexts(bool areShown)
    {
        foreach (var label in (Label[])[TXT_Message, TXT_leftRank, TXT_rightRank, TXT_leftCount, TXT_rightCount])
            label.SetActive(areShown);
    }
}
