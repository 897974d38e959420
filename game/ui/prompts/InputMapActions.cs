namespace KZ.Menu;

/// <summary>Actions of menus that can have a button prompt. The default text is that of "MENU_" and the name in upper case.</summary>
public enum InputMapActions
{
    Accept,
    Cancel,
    Toggle_Public_Private,
    Change_Costume_Colour,
    Invite_Friend,
    Change_Crew,
    Change_Costume_Piece_Tint,
    Rotate_Bruiser,
    Change_Costume_Piece_Reset,
    Change_Main_User,
    System_Option_A,
    System_Option_B,
    Kick_Bruiser,
    Mute_Bruiser,
    Change_Controllers,
}

/// <summary>The sets of button glyphs.</summary>
public enum ControllerType { None, Xbox, PS4, KBM, Switch, Switch_Horizontal }

public enum ButtonHorizontalAlignment { Right, Left }
