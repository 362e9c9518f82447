namespace Zemvora2;

/// <summary>Marks both ends of a portal in the same colour.</summary>
public sealed partial class WonderlandBoardPortal : KzmUI
{
    public void SetPortal(bool upward, int number)
    {
        SDB_portal.Armature.gotoAndPlayAtBone(upward ? $"up{number}" : $"down{number}", "portal");
        SDB_portal.PlayAnimation("play");
    }
}
