namespace GameServer;

partial class Player
{
    public Profile Profile { get; set; } = new();
    public Settings Settings { get; set; } = new();
}

/// <summary>What other players may see.</summary>
sealed class Profile
{
    public string Name { get; set; } = "";
    public string MyWord { get; set; } = "";
    public string ImgUrl { get; set; } = "";
    public string ImgUrlEx { get; set; } = "";
    public int ImgVisible { get; set; } = 1;
    public int Gender { get; set; }
    public string Etc { get; set; } = "";
    public int Flag { get; set; }
    public int Age { get; set; }
    public string Birthday { get; set; } = "";
    public long AgeUpdated { get; set; }

    /// <summary>0 until the first update: a client sends its name and picture only to a profile that is some minutes old.</summary>
    public long Updated { get; set; }
}

sealed class Settings
{
    public bool PushDisabled { get; set; }
    public bool MessagesBlocked { get; set; }
    public int InviteCount { get; set; }

    /// <summary>The last visit.</summary>
    public long LastSeen { get; set; }
}
