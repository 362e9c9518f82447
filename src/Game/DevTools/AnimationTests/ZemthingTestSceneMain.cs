namespace Zemvora2.DevTools;

/// <summary>Plays typed animations: one on the figure, and one on a part of it that is found by its object's or its slot's name.</summary>
public sealed partial class ZemthingTestSceneMain : KzmUI
{
    public enum EAniBoxType
    {
        DisplayName = 0,
        AtBone = 1,
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == CLS_AnythingTest.BTN_Test)
        {
            Log.Info("ASDF");
            return;
        }

        var index = CLS_AniBox_LIST.FindIndex(box => box.BTN_Play == button);
        var box = CLS_AniBox_LIST[index];
        DB_Animation.GotoAndPlay(box.INP_DefaultAnimation.Text);
        if ((EAniBoxType)index == EAniBoxType.DisplayName)
            DB_Animation.GotoAndPlayDisplayName(box.INP_Name.Text, box.INP_Animation.Text);
        else
            DB_Animation.GotoAndPlayAtBone(box.INP_Animation.Text, box.INP_Name.Text);
    }
}
