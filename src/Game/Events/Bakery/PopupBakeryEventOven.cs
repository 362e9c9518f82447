/*
 * Opens for one oven, sorts the recipes by what can be baked now, and shows the selected one with
 * either a bake or a go-to-stage button. PrevOpen builds the list once, and Select redraws it
 * together with the details. Baking runs from Cook through the server's answer and a short scene
 * to Close. Results go back to the opener through _param, and anything that must wait for the
 * closing is left in _afterClose.
 */
using KZMFramework;
using ServerDatas;
using ServerStatics;
using Zemvora2.ClientDatas;
using Zemvora2.WorldMap;

namespace Zemvora2;

/// <summary>Lets the player choose what goes into one oven, or leads to a stage for what is lacking.</summary>
public sealed partial class PopupBakeryEventOven : PopupGameEvent_Base
{
    public const string PARAM_KEY_OVEN_ID = "p1",
        PARAM_KEY_START_COOK_ID = "p2",
        PARAM_KEY_CLOSE_MAIN_POPUP = "p3";

    /// <summary>Whoever comes once a day may come too late for what they bake on the evening before the last day.</summary>
    static readonly TimeSpan _lastDays = TimeSpan.FromDays(2);

    /// <summary>
    /// Set from the parameter in PrevOpen, before any button can use it.
    /// </summary>
    int _ovenId = -1;
    /// <summary>
    /// Take scores 10 and 30 that can be baked in time, 50 that can be baked but too late, and 20
    /// and 40 that lack materials: the order is 30, 10, 50, 20, 40.
    /// </summary>
    List<CookData> _cooks = [];
    CookData? _selected;
    /// <summary>
    /// Stays true from the press until a refusal or the end of the baking scene, so a second press
    /// can't start another request.
    /// </summary>
    bool _isRequesting;
    /// <summary>
    /// Run by PostClose; null when nothing is to follow.
    /// </summary>
    Action? _afterClose;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Close)
            Exit();
        else if (button == BTN_TryCook)
            Cook();
        else if (button == BTN_GotoStage)
            GoToStage();
    }

    protected override void PrevOpen()
    {
        if (_param[PARAM_KEY_OVEN_ID] is not int ovenId)
        {
            Log.Warning("[PopupBakeryEventOven.PrevOpen] No oven was named.");
            Close();
            return;
        }
        var recipes = Statics.Instance.bakery_cook_data.Values;
        // An empty recipe list closes the popup too, so Select(0) below finds a recipe.
        if (GameEventMachine_BAKERY.Current is not { } machine || !recipes.Any())
        {
            Close();
            return;
        }

        _ovenId = ovenId;
        // The best that can be baked in time comes first, and of what can't be baked the most modest.
        _cooks =
        [
            .. recipes
                .Select(row => CookOf(machine, row))
                .OrderByDescending(cook => cook.CanCooking)
                .ThenByDescending(cook => cook.CanCooking && cook.IsReadyInTime)
                .ThenBy(cook => cook.CanCooking ? -cook.Score : cook.Score)
                .ThenBy(cook => cook.CookId),
        ];
        // Must follow the sorting, because the index is the place in the sorted list, by which
        // Select finds the recipe.
        foreach (var (index, cook) in _cooks.Index())
            cook.Index = index;
        Select(0);
    }

    protected override void PostClose() => _afterClose?.Invoke();

    /// <summary>
    /// The initializers run in order, so CanCooking must stay above IsInEnoughs: its call fills
    /// isEnough. The time left must be longer than the baking: 3600 seconds with exactly 3600 left
    /// is not in time.
    /// </summary>
    static CookData CookOf(GameEventMachine_BAKERY machine, BakeryCookData row) =>
        new()
        {
            CookId = row.id,
            Materials = row.MaterialItems ?? [],
            CookTime = row.cook_duration,
            Score = row.reward_hat,
            CanCooking = machine.HasAllMaterials(row.id, out var isEnough),
            IsInEnoughs = isEnough ?? [],
            IsReadyInTime = row.cook_duration < machine.TimeLeft.TotalSeconds,
        };

    void OnRecipeClicked(int index)
    {
        SoundManager.Instance.Play("item_select", ESoundGroup.SFX_UI);
        Select(index);
    }

    void Select(int index)
    {
        // The old choice is cleared before the new one is set. The other way round, choosing the
        // same recipe again would leave it unselected.
        _selected?.Selected = false;
        _selected = _cooks.ElementAtOrDefault(index);
        _selected?.Selected = true;
        _cookListView.ResetListView(_cooks, OnRecipeClicked);
        if (_selected is not null)
            ShowRecipe(_selected);
    }

    void ShowRecipe(CookData cook)
    {
        TXT_Name.Text = $"BAKERY_COOK_NAME_{cook.CookId}".Locale();
        TXT_Score.Text = $"{cook.Score}";
        TXT_BakingTime.Text = TimeManager.GetRemainTimeString(TimeSpan.FromSeconds(cook.CookTime));
        BakeryMaterial.Show(_materials, cook.Materials);
        // Colours each count by whether the stock suffices. The pairing ends with the shorter
        // list, so without flags nothing is coloured, and a material that has no slot is passed
        // over.
        foreach (var (material, isEnough) in cook.Materials.Zip(cook.IsInEnoughs))
            _materials.Find(slot => slot.Good == material.item_subId)?.ICS_Count.SetColorIndex(isEnough ? 0 : 1);
        // Exactly one of the two buttons is visible: bake if all materials are there, otherwise go
        // and earn them.
        BTN_TryCook.SetActive(cook.CanCooking);
        BTN_GotoStage.SetActive(!cook.CanCooking);
        BakeryDessert.ShowIcon(AIMG_CookIcon, cook.CookId, isGrey: !cook.CanCooking);
        // Without a machine the comparison is false and the notice stays hidden.
        ICS_LastDay.SetActive(GameEventMachine_BAKERY.Current?.TimeLeft < _lastDays);
        ICS_LastDay.SetColorIndex(cook.IsReadyInTime ? 0 : 1);
        TXT_LastDay.Text = (cook.IsReadyInTime ? "BAKERY_OVEN_LAST_DAY" : "BAKERY_OVEN_TOO_LATE").Locale();
    }

    void Cook()
    {
        if (_isRequesting || _selected is not { CanCooking: true } cook)
            return;
        if (GameEventMachine_BAKERY.Current is not { } machine)
            return;
        // Set before the call, because TryCook may answer before it returns, and Answered would
        // then clear the flag too early.
        _isRequesting = true;
        machine.TryCook(_ovenId, cook.CookId, Answered);

        void Answered(bool isSuccess)
        {
            // On success the flag stays set while the scene plays, and ShowBaking clears it. If
            // the popup has closed meanwhile, no scene is shown.
            if (isSuccess && !isClosed)
            {
                ShowBaking(cook.CookId);
                return;
            }
            _isRequesting = false;
            // An earlier start has gone through without its answer: there is nothing left to choose.
            if (machine.GetOven(_ovenId)?.State != BakeryOven.EState.Idle)
                Close();
        }
    }

    /// <summary>
    /// The popup closes only after the scene, whether that ran out or was skipped, and leaves the
    /// dessert's id in _param.
    /// </summary>
    void ShowBaking(int cookId) =>
        PopupManager.Instance.Show<PopupBakeryEventMotion>(
            static _ => SoundManager.Instance.Play("cutscene_bakingStart", ESoundGroup.SFX_UI),
            closedCallback: _ =>
            {
                _isRequesting = false;
                _param[PARAM_KEY_START_COOK_ID] = cookId;
                Close();
            }
        );

    void GoToStage()
    {
        if (WorldMapSceneMain.Instance is not { } map)
            return;
        // Only a fully cleared island leads to the question about moving to space. In every other
        // case the current stage's popup opens over the map.
        if (
            StageManager.Instance.GetSeason(WorldMapSceneMain.WorldType)
            is not { WorldType: EWorldType.ISLAND, IsAllStageCleared: true }
        )
        {
            map.ShowCurrentStageReadyPopup();
            return;
        }
        SimplePopup.Confirm<PopupManager>(
            "TITLE_ALARM",
            "BAKERY_CONFIRM_GOTO_SPACE",
            inYesCallback: () =>
            {
                // Read by the kitchen's closed callback, which then closes the kitchen as well.
                _param[PARAM_KEY_CLOSE_MAIN_POPUP] = true;
                // The switch of worlds waits for PostClose, so that it doesn't start while this
                // popup is still open.
                _afterClose = () => map.SwitchingWorld(WorldMapSceneMain.SwitchTo(EWorldType.SPACE));
                Close();
            }
        );
    }

    /// <summary>
    /// Opens the popup for the first oven.
    /// </summary>
    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupBakeryEventOven>(param: KZMCommon.Hash(PARAM_KEY_OVEN_ID, 0));
}
