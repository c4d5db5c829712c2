namespace Vorrak.Hangar;

/// <summary>What the hangar's camera looks at.</summary>
public enum HANGAR_VIEW_FOCUS_STATE_ENUM { DEFAULT = 0, ON_TORSO = 1, ON_L_HAND = 2, ON_R_HAND = 3 }

/// <summary>What is being done to the Captain.</summary>
public enum HANGAR_ANIMATION_SCENARIO_ENUM { EMPTY = 0, CHANGE_TORSO = 1, CHANGE_HAND_L = 2, CHANGE_HAND_R = 3, CHANGE_PRESET = 4 }

/// <summary>The turntable with his body, and the two clockwork arms for his hands.</summary>
public enum HANGAR_ASSEMBLE_GROUP_TYPE_ENUM { TORSO = 0, L_HAND = 1, R_HAND = 2 }

/// <summary>What one of those three is to bring about.</summary>
public enum HANGAR_PART_EDIT_STATE_ENUM { DEFAULT = 0, PART_SELECT = 1, PRESET_CHANGE = 2 }
