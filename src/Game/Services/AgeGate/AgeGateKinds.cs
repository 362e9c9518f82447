namespace KzmAgeGate.Core;

/// <summary>Whose law holds. None: the gate is not set up.</summary>
public enum ERegulation
{
    None,
    KR,
    GDPR,
    COPPA,
    ETC,
}

/// <summary>How the age is asked for.</summary>
public enum EAgeInputStyle
{
    None,
    Age,
    BirthDay,
}

public enum EUserState
{
    Unasked,
    Passed,
    Unsuccessful,
}

public enum EScreenStyle
{
    Portrait,
    Landscape,
}
