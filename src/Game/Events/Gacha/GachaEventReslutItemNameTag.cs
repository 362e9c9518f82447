namespace Zemvora2;

/// <summary>One copy of a prize, with the name of its winner.</summary>
public sealed partial class GachaEventReslutItemNameTag : KzmUI
{
    public void SetNickName(string name) => TXT_txtName.Text = name;
}
