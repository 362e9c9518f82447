namespace Zemvora2;

/// <summary>A developer's picker of a block or an obstacle for a cell. It places nothing, and only the gallery opens it.</summary>
public sealed partial class PopupIngameObject : KzmPopup
{
    public enum EMode
    {
        BLOCK = 0,
        OBSTACLE = 1,
    }

    /// <summary>The cell of the board.</summary>
    public int Index { get; private set; } = -1;

    public void SetInfo(int index) => Index = index;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        DD_object.SetOptions(["block", "obstacle"]);
        DD_object.Changed += choice =>
            DD_type.SetOptions(
                (EMode)choice == EMode.BLOCK ? Enum.GetNames<EBlockType>() : Enum.GetNames<EObstacleType>()
            );
        DD_character.SetOptions(["tirpo", "vanu", "solpa", "ketrab", "uve", "wixa"]);
        DD_hp.SetOptions(["1", "2", "3", "4", "5"]);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
    }
}
