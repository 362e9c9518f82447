using System.Numerics;
using static Zemvora2.EItemSubType;

namespace Zemvora2.Play;

/// <summary>Takes boosters and uses items by chance. It has a die of its own, so that the same seed makes the same choices.</summary>
sealed class Extras(int seed)
{
    const double ChanceOfLightning = 0.6,
        ChanceOfBooster = 0.25,
        ChanceOfItem = 0.2,
        ChanceOfYes = 0.8;
    const double MostSecondsToAnswer = 5;

    static readonly EItemSubType[] _boosters =
    [
        RANDOM_BLIV,
        CALLING_STRAIGHT_BLIV,
        FIRECRACKER_BLIV,
        ADD_3TURNS,
        RANDOMBOX_STRAIGHT_BLIV,
        RANDOMBOX_CIRCLE_BLIV,
    ];

    static readonly EItemSubType[] _items =
    [
        ACTIVE_CLICK_BLIV,
        ACTIVE_CIRCLE_BLIV,
        ACTIVE_STRIPE_BLIV,
        ACTIVE_CHANGE_BLIV,
        ACTIVE_SHUFFLE,
    ];

    readonly Random _die = new(seed);

    bool Happens(double chance) => _die.NextDouble() < chance;

    int AnyCell() => _die.Next(EConfig.Screen.BLOCK_TOTAL);

    public List<UsingItemInfo> ChooseBoosters()
    {
        var taken = _boosters.Where(_ => Happens(ChanceOfBooster)).ToList();
        if (Happens(ChanceOfLightning))
            taken.Add(LIGHTNING_BLIV);
        return taken.ConvertAll(booster => new UsingItemInfo { ItemId = (int)booster, IsPowerUp = Happens(0.5) });
    }

    /// <summary>Now and then tries an item on any cell, which may well refuse it; the answer says what was tried.</summary>
    public string? TryItem(GameEngine engine)
    {
        if (!Happens(ChanceOfItem))
            return null;
        var (items, item, cell) = (engine.ActiveItemController!, _items[_die.Next(_items.Length)], AnyCell());
        if (item == ACTIVE_SHUFFLE)
        {
            Shuffle(engine);
            return $"{item}";
        }
        items.UseItem(cell, item);
        while (items.IsWaitingForSecondChangeBliv)
            items.TakeTouch(AnyCell());
        App.Step();
        App.Step(); // by then the item has taken the board, if it does
        if (item == ACTIVE_STRIPE_BLIV)
            PickDirection(engine, cell);
        return $"{item} on cell {cell}";
    }

    /// <summary>Taps around the cell until the bubbles take a tap, which may well miss them.</summary>
    void PickDirection(GameEngine engine, int cell)
    {
        var end = Time.Now + MostSecondsToAnswer;
        while (engine.IS_RUNNING && Time.Now < end)
        {
            CloseAlert();
            var aside = new Vector2(Happens(0.5) ? -0.6f : 0.6f, Happens(0.8) ? 1 : -1);
            Input.Click(Coordinate.ToPosition(cell) + aside * EConfig.TileObject.WIDTH);
            App.Step();
            App.Step();
        }
    }

    /// <summary>No server hears of the items; the alert that says so would lie over the next question.</summary>
    public static void CloseAlert()
    {
        if (PopupManager.Instance.topPopup is SimplePopup)
            PopupManager.Instance.Clear();
    }

    void Shuffle(GameEngine engine)
    {
        engine.ShuffleBlock(byItem: true);
        App.RunUntil(static () => PopupManager.Instance.topPopup is PopupUseShuffleItem, MostSecondsToAnswer);
        if (PopupManager.Instance.topPopup is PopupUseShuffleItem question)
            question.OnButtonEvent(Happens(ChanceOfYes) ? question.BTN_shuffle : question.BTN_btnCancel);
    }
}
