/*
 * Builds the popup's column or row of cells. CreateSlots empties the list, asks Manager for the
 * offer and the promotions, and adds a cell for each; SetSlotPosition then lays them end to end
 * and sizes the container and the scroll list to match. A cell's slot is its place in _cellList,
 * with the offer at 0 when there is one, and OnCellSelected turns that slot back into a promotion.
 * OnScrollEventForCover follows the scrolling and switches the covers at the edges.
 */
using CrossPromotion.Server;
using CrossPromotion.Static;
using CellStatus = CrossPromotion.UI.CellCrossPromotionInfo.Status;

namespace CrossPromotion.UI;

// Making the cells and giving them their places. A template is itself the first cell of its kind.
public sealed partial class PopupCrossPromotion
{
    const float END_MARGIN = 10;

    /// <summary>Nearer than this to an end of the column, its cover goes.</summary>
    const float CoverTolerance = 0.0001f;

    /// <summary>
    /// A square frame counts as vertical.
    /// </summary>
    static bool IsVerticalMode => Camera.Frame.X <= Camera.Frame.Y;

    void CreateSlots()
    {
        RemoveCells();
        _spOffer = Manager.GetValidSpecialOffer();
        _infoList = PromotionOrder.Choose(
            Manager.GetValidCrossPromotionInfoList(_spOffer?.related_xpromo_id ?? 0),
            Manager.GetRecommendXPromoApps(),
            Manager.GetSystemValue(CSystemID.promo_count_by_weight)?.intValue,
            Manager.GetSystemValue(CSystemID.promo_count_by_order)?.intValue
        );
        _offerTemplate.Object.SetActive(_spOffer is not null);
        // The templates are real objects in the layout, so one with nothing to show has to be
        // switched off or it would stand there empty.
        _cellTemplate.Object.SetActive(_infoList.Count > 0);
        if (_spOffer is not null)
            AddCell(_spOffer);
        _infoList.ForEach(AddCell);
        foreach (var cell in _cellList)
            cell.OnSelected = OnCellSelected;
    }

    void RemoveCells()
    {
        Dispose();
        _offerTemplate.Reset();
        _cellTemplate.Reset();
        // Whatever has an index other than Unused is taken for a copy. This relies on the two
        // resets above; a template still holding its slot would be destroyed with the copies.
        foreach (var copy in _cellList.Where(static cell => cell.index != CellCrossPromotionInfo.Unused))
            copy.Object.Destroy();
        _cellList.Clear();
    }

    void AddCell(SpecialOffer offer)
    {
        // The offer is added while the list is empty, so its slot is 0.
        _offerTemplate.SetInfo(
            _cellList.Count,
            offer.banner_url,
            offer.reward_icon,
            Util.Translate(offer.banner_text),
            offer.RewardCount is { } count ? RewardText(count) : null,
            buttonLabel: null,
            offer.badge_label,
            isDoing: Manager.GetUserPromo(offer.related_xpromo_id)?.Status == Status.progressing,
            offer.dest_app_id
        );
        _cellList.Add(_offerTemplate);
    }

    void AddCell(Xpromo promotion)
    {
        // The first promotion finds the template unused and takes it; SetInfo then gives it a
        // slot, so later ones are copies. They are copied from a cell that is already filled, so
        // SetInfo must overwrite whatever differs between promotions.
        var cell =
            _cellTemplate.index == CellCrossPromotionInfo.Unused
                ? _cellTemplate
                : Layout.Copy(_cellTemplate.Object, _cellTemplate.Object.Parent).Get<CellCrossPromotionInfo>()!;
        var status = StatusOf(promotion);
        var text =
            status == CellStatus.Done
                ? Manager.GetUIText($"APP_{promotion.dest_app_id}_DEFAULT")
                : Util.Translate(promotion.banner_text);
        cell.SetInfo(
            _cellList.Count,
            promotion.banner_url,
            promotion.reward_icon,
            text.Replace(@"\n", "\n").Replace("\n\n", "\n"),
            RewardText(promotion.reward_value),
            Util.Translate(promotion.banner_btn),
            status,
            promotion.dest_app_id
        );
        _cellList.Add(cell);
    }

    static string RewardText(string count) => "+" + Util.ParseLargeIntValue(count);

    /// <summary>
    /// The date is tested first: a promotion outside its dates counts as done even if the player's
    /// record says progressing. Without a record the result is None.
    /// </summary>
    static CellStatus StatusOf(Xpromo promotion) =>
        Manager.GetUserPromo(promotion.id)?.Status switch
        {
            _ when !promotion.IsAvailableDate(GetNow()) => CellStatus.Done,
            Status.complete => CellStatus.Done,
            Status.progressing => CellStatus.Doing,
            _ => CellStatus.None,
        };

    void SetSlotPosition()
    {
        if (_cellList.Count == 0)
            return;
        var length = 0f;
        foreach (var cell in _cellList)
        {
            // Y grows upwards, so a column runs into negative values: two cells of height 100 lie
            // at 0 and -100, and the length becomes 210 with the margin.
            cell.m_Transform.Anchored = IsVerticalMode ? new(0, -length) : new(length, 0);
            length += IsVerticalMode ? cell.height : cell.width;
        }
        length += END_MARGIN;
        if (IsVerticalMode)
            this[RT.container].Height = length;
        else
            this[RT.container].Width = length;
        SR_list.IsHorizontal = !IsVerticalMode;
        SR_list.ContentSize = length;
        SR_list.Location = 0;
        // The start of both directions in one value: X at 0 hides the left cover, Y at 1 hides the
        // top one.
        OnScrollEventForCover(new(0, 1));
    }

    /// <summary>position: from 0 to 1, rightwards and upwards. A cover shows where more cells lie behind the edge.</summary>
    public void OnScrollEventForCover(Vector2 position)
    {
        if (IsVerticalMode)
        {
            this[IMG.Cover_T].Object.SetActive(position.Y < 1 - CoverTolerance);
            this[IMG.Cover_B].Object.SetActive(position.Y > CoverTolerance);
        }
        else
        {
            this[IMG.Cover_L].Object.SetActive(position.X > 0);
            this[IMG.Cover_R].Object.SetActive(position.X < 1);
        }
    }
}
