/*
 * Shows the batch on its tray and counts up its score. A new batch is revealed candy by candy at
 * its origin grade, and then the matched ones are upgraded; a batch restored from the server's
 * text is drawn at once in its final form. _shownScore holds the total last put on screen, and
 * gains are worked out against it. Highlights and button states follow MatchedPositions.
 */
using KZMFramework;
using ServerStatics;
using static KZMGameEventMachine.GameEventMachine_CANDY_FACTORY;
using static Zemvora2.CandyFactoryEffects;

namespace Zemvora2;

// The five candies and their score.
public sealed partial class PopupCandyFactoryMake
{
    const double CandySeconds = 0.5,
        ScoreFloatSeconds = 0.4,
        GainFloatSeconds = 0.9;

    static readonly Vector2 _scoreAboveCandy = new(0, 25),
        _gainBelowTotal = new(0, -190);

    int _shownScore;

    void HideComponents()
    {
        Behaviour[] parts = [.. AIMG_candy, .. ABC_highlight, .. IMG_dimmed, .. SSP_effect, TXT_choose, CG_score];
        foreach (var part in parts)
            part.SetActive(false);
    }

    IEnumerator Co_Reveal()
    {
        yield return Co_DisplayCandyFromOrigin();
        // Hides the last candy's floating score, since CG_score is used again for the gain of the
        // upgrade.
        CG_score.SetActive(false);
        if (MatchedPositions.Count > 0)
            yield return Co_DisplayUpgradeEffect();
        BTN_box.SetActive(true);
        SetButtonsActive(true);
        SetAds();
    }

    IEnumerator Co_DisplayCandyFromOrigin()
    {
        foreach (var (position, candy) in Candies.Index())
        {
            // The origin grade is used so that the upgrade can still be seen later. A missing row
            // ends only this loop, and Co_Reveal goes on to the upgrade and the buttons.
            if (CandyInfo.GetStaticCandyByColorAndGrade(candy.color, candy.originGrade) is not { } row)
            {
                Zemvora2Debug.LogError(
                    "[ PopupCandyFactoryMake ] [ DisplayCandyFromOrigin ] can not find static data from origin"
                );
                yield break;
            }
            ShowCandy(position, row);
            SSP_effect[position].PlayAnimationAndHide("in");
            PlayUiSound("char_gotPoint");
            // Candies worth 10 and 20 roll the total from 0 to 10 and then to 30.
            RollScoreTo(_shownScore + row.score);
            TXT_singleScore.Text = $"{row.score}";
            FloatUp(
                CG_score,
                AIMG_candy[position].Object.Position2 + _scoreAboveCandy,
                ScoreFloatSeconds,
                Eases.Linear
            );
            yield return Wait.Seconds(CandySeconds);
        }
    }

    IEnumerator Co_DisplayUpgradeEffect()
    {
        foreach (var position in MatchedPositions)
            SSP_effect[position].PlayAnimationAndHide("upgrade");
        PlayUiSound("change_gold_roulette");
        SSP_host.PlayAnimation("cheer", () => SSP_host.PlayAnimation("idle", loop: true));
        yield return null;
        DisplayCandyAfterUpgraded();
    }

    /// <summary>
    /// Upgrades the matched candies, draws them and shows what the score has gained. It also runs
    /// when choosing ends, to put the match highlights back.
    /// </summary>
    void DisplayCandyAfterUpgraded()
    {
        foreach (var position in MatchedPositions)
        {
            Candies[position].Upgrade(GetBonusGradeByMatchedCount(_candyMadeInfo));
            ShowCandy(position, Candies[position].staticData);
        }
        MarkMatchedCandies();

        var total = GetCandyScoreSum(_candyMadeInfo);
        // Nothing was gained, as after a cancelled choice, so no score floats up.
        if (total == _shownScore)
            return;
        // Must be read before RollScoreTo overwrites _shownScore. With 100 on screen and a new
        // total of 160 it shows 60, and the total rolls from 100 to 160.
        TXT_singleScore.Text = (total - _shownScore).ToCommaString();
        RollScoreTo(total);
        FloatUp(CG_score, TXT_score.Object.Position2 + _gainBelowTotal, GainFloatSeconds, Eases.Linear)
            .OnDone(() => CG_score.SetActive(false));
    }

    void DisplayCandyFromServerModel()
    {
        if (Factory.candy.IsNullOrEmpty())
            return;
        // The text holds only candy ids, so the matches are found again from the candies and
        // applied before drawing.
        _candyMadeInfo = GetCandyMadeInfoFromString(Factory.candy);
        UpgradeCandyInfo(_candyMadeInfo, ignoreUpgraded: true);
        DisplayUpgradedCandy();
    }

    /// <summary>An empty batch unless the text names five candies.</summary>
    static CandyMadeInfo GetCandyMadeInfoFromString(string text)
    {
        if (GetCandyIdList(text) is not { Count: CandyMadeInfo.CandyCount } ids)
            return new();
        var candies = ids.ConvertAll(CandyInfo.FromId);
        return new() { candyInfoList = candies, upgradedInfo = FindMatchedColorAndCount(candies) };
    }

    void DisplayUpgradedCandy()
    {
        MarkMatchedCandies();
        foreach (var (position, candy) in Candies.Index())
        {
            ShowCandy(position, candy.staticData);
            if (candy.staticData is not null)
                continue;
            Zemvora2Debug.LogError("[ PopupCandyFactoryMake.DisplayUpgradedCandy] can not find static data");
            // Leaves the later candies and the score as they were, since a total with an unknown
            // candy would mean nothing.
            return;
        }
        // Set before rolling, so the roll starts and ends at the same total and a restored score
        // doesn't count up.
        _shownScore = GetCandyScoreSum(_candyMadeInfo);
        RollScoreTo(_shownScore);
    }

    void ShowCandy(int position, CandyFactoryCandy? row)
    {
        // A candy without a row is hidden, so the slot doesn't keep its former picture.
        AIMG_candy[position].SetActive(row is not null);
        if (row is not null)
            AIMG_candy[position].SetSprite($"candy_{row.id}");
    }

    void MarkMatchedCandies()
    {
        for (var position = 0; position < Candies.Count; position++)
        {
            var isMatched = MatchedPositions.Contains(position);
            SetHighlight(position, isMatched);
            // A matched candy can't be pressed, which keeps it from being chosen for a change.
            BTN_candy[position].IsEnabled = !isMatched;
        }
    }

    void SetHighlight(int position, bool isOn)
    {
        ABC_highlight[position].SetActive(isOn);
        // Colour values start one above the frames: colour 1 shows frame 0.
        ABC_highlight[position].GotoAndStop((int)Candies[position].color - 1);
    }

    void RollScoreTo(int total)
    {
        _rollingText.Roll(_shownScore, total);
        _shownScore = total;
    }
}
