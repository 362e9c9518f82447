/*
 * Compares the player's rank with the one held before the stage, and plays the scene that fits.
 * SetView picks the neighbour to show, starts the scene and fills the labels while they are
 * hidden; Co_ShowMessage then dresses both runners and reveals the labels. The left side belongs
 * to the runner behind and the right side to the one ahead, in the figure's parts as in the
 * scores. When SetView returns false, no scene has started and the labels stay hidden.
 */
using Zemvora2.ClientDatas;
using static KZMGameEventMachine.GameEventGroupComponent;

namespace Zemvora2;

/// <summary>In a stage's result: the player overtakes a neighbour on the track, leads, or stays behind.</summary>
public sealed partial class GameEventStageClearEffect_RUNNING_END : GameEventStageClearEffectBase
{
    /// <summary>The parts of the figure that belong to one runner.</summary>
    sealed record DisplayName(string Portrait, string Frame, string Rank, string Reward);

    const int Medals = 3,
        LastBadge = 10;
    const double MessageDelay = 0.25;

    /// <summary>
    /// Frame and rank parts go by side and by runner, but the reward part goes by side alone:
    /// whoever is behind uses "reward_left (reward_other)".
    /// </summary>
    static readonly DisplayName MeBehind =
            new("portrait_left", "frame_left (frame_me)", "rank_left (rank_me)", "reward_left (reward_other)"),
        MeAhead = new("portrait_right", "frame_right (frame_me)", "rank_right (rank_me)", "reward_right (reward_me)"),
        OtherBehind =
            new("portrait_left", "frame_left (frame_other)", "rank_left (rank_other)", "reward_left (reward_other)"),
        OtherAhead =
            new("portrait_right", "frame_right (frame_other)", "rank_right (rank_other)", "reward_right (reward_me)");

    public override bool SetView(GameResult result)
    {
        ShowTexts(false);
        if (GameEventMachine_RUNNING_END.Current?.GroupComponent is not { Members: [_, ..] members } group)
            return false;

        if (group.OldRank == 0)
            return false; // the player was entered only after this stage

        // Relies on members standing in rank order without gaps, so that rank r is at index r - 1.
        var me = members[GetMyRank(members) - 1];
        // A greater number is a worse rank. No scene shows a lost place, so this is logged and
        // refused.
        if (me.Rank > group.OldRank)
        {
            Zemvora2Debug.LogError("[GameEventMachine_RUNNING_END] Invalid Rank");
            return false;
        }

        var hasOvertaken = me.Rank < group.OldRank;
        var isAhead = hasOvertaken || me.Rank == 1;
        // From rank 5 to 3, the neighbour is rank 4, now just behind. Staying at 4 gives rank 3,
        // the next to catch; staying at 1 gives rank 2. A leader alone in the group has no such
        // neighbour, and SetView ends with false.
        var otherRank = isAhead ? me.Rank + 1 : me.Rank - 1;
        if (members.ElementAtOrDefault(otherRank - 1) is not { } other)
            return false;

        if (hasOvertaken)
            Play("turnaround", "GAMEEVENT_RUNNING_END_MSG_TURNAROUND".Locale(other.Name));
        else if (isAhead)
            Play("rank1", "GAMEEVENT_RUNNING_END_MSG_RANK1".Locale());
        else
            Play("stay", Behind(other, other.Score - me.Score));
        TXT_Score_Left.Text = $"{(isAhead ? other : me).Score}m";
        TXT_Score_Right.Text = $"{(isAhead ? me : other).Score}m";
        Run(Co_ShowMessage(me, other, isAhead));
        return true;
    }

    /// <summary>
    /// Neighbours by rank can have equal scores; a gap of 0 gets a message of its own, without a
    /// distance.
    /// </summary>
    static string Behind(MemberData other, int metres) =>
        metres == 0
            ? "GAMEEVENT_RUNNING_END_MSG_LEVEL".Locale(other.Rank)
            : "GAMEEVENT_RUNNING_END_MSG_STAY".Locale(other.Rank, metres);

    /// <summary>The last rank when the player is not in the group.</summary>
    static int GetMyRank(List<MemberData> members)
    {
        if (members.Find(member => member.IsMyData) is { } me)
            return me.Rank;
        Zemvora2Debug.LogError("[GameEventStageClearEffect_RUNNING_END.GetMyRank] Invalid rank.");
        return members.Count;
    }

    void Play(string scene, string message)
    {
        DB_Effect.GotoAndPlay(scene);
        TXT_Message.Text = message;
    }

    IEnumerator Co_ShowMessage(MemberData me, MemberData other, bool isAhead)
    {
        // The parts are changed one frame after Play has started the scene, and the labels follow
        // MessageDelay later.
        yield return null;
        ShowRunner(isAhead ? MeAhead : MeBehind, OBJ_ProfileMe, me.Rank);
        ShowRunner(isAhead ? OtherBehind : OtherAhead, OBJ_ProfileOther, other.Rank);
        UMG_Me.SetImage(Me.Instance.ProfileImageUrl);
        UMG_Other.SetImage(other.ProfileUrl);
        yield return Wait.Seconds(MessageDelay);
        ShowTexts(true);
    }

    void ShowRunner(DisplayName parts, SceneObject portrait, int rank)
    {
        // Rank 2 uses "r_2_" throughout. Rank 5 has "other" for frame and reward but the badge
        // "r_5_"; rank 12 also has "other", and its badge stops at "r_10_".
        var medal = rank <= Medals ? $"r_{rank}_" : "other";
        DB_Effect.ChangeBoneDisplay(parts.Portrait, portrait);
        DB_Effect.GotoAndPlayDisplayName(parts.Frame, medal);
        DB_Effect.GotoAndPlayDisplayName(parts.Reward, medal);
        DB_Effect.GotoAndPlayDisplayName(parts.Rank, $"r_{Math.Min(rank, LastBadge)}_");
    }

    void ShowTexts(bool areShown)
    {
        foreach (var label in (Label[])[TXT_Message, TXT_Score_Left, TXT_Score_Right])
            label.SetActive(areShown);
    }
}
