/*
 * Plays the rewards of a ten-roll above the roulette popup. Initialize sets the starting point and
 * the drawing order and hides the overlay. Play shows it and runs Co_Play, which dims the booth,
 * sends the cards to their places and brings the OK button last. IsPlaying holds for that whole
 * run, and PopupRoulette reads it when the back key is pressed.
 */
namespace Zemvora2;

/// <summary>Lies over the booth after a ten-roll: the rewards fly out of the reel, one after the other.</summary>
public sealed partial class RouletteRewardContainer : KzmUI
{
    const float DimmedAlpha = 0.5f;
    const double DimSeconds = 0.3,
        FlightSeconds = 0.5,
        SecondsBetweenCells = 0.2;

    public bool IsPlaying { get; private set; }

    public void Initialize(Vector2 startPosition, string sortingLayerName, int sortingOrder)
    {
        OBJ_startPos.WorldPosition2 = startPosition;
        var canvas = Object.GetOrAdd<Canvas>();
        canvas.SortingLayer = sortingLayerName;
        canvas.SortingOrder = sortingOrder;
        Close();
    }

    public void Play(ItemIdsData[] items)
    {
        Object.SetActive(true);
        Run(Co_Play(items));
    }

    public void Close() => Object.SetActive(false);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnOk)
            Close();
    }

    IEnumerator Co_Play(ItemIdsData[] items)
    {
        IsPlaying = true;
        BTN_btnOk.SetActive(false);
        CoverBooth(0);
        foreach (var card in CG_card_LIST)
            card.Alpha = 0;
        yield return Tween.Run(Object, DimSeconds, CoverBooth);

        Tween? lastFlight = null;
        for (var i = 0; i < items.Length; i++)
        {
            var card = CG_card_LIST[i];
            // Card 0 leaves at once and card 9 after 9 × 0.2 = 1.8 seconds, so ten cards have
            // landed after 2.3.
            var delay = i * SecondsBetweenCells;
            _cells[i].SetItem(items[i]);
            card.Object.Position2 = OBJ_startPos.Position2;
            Tween.Run(card.Object, FlightSeconds, share => card.Alpha = share).Delay(delay);
            lastFlight = card.Object.MoveTo(OBJ_container[i].Position2, FlightSeconds).Ease(Eases.OutCirc).Delay(delay);
        }
        // All flights last equally long, so the one with the longest delay lands last.
        yield return lastFlight;
        BTN_btnOk.SetActive(true);
        IsPlaying = false;
    }

    void CoverBooth(float share)
    {
        IMG_Dimmed.Alpha = share * DimmedAlpha;
        CG_tray.Alpha = share;
    }
}
