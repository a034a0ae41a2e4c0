namespace Quorvex;

/// <summary>What battle, cards and screens count alike.</summary>
public static class KSGlobalEnum
{
    // Bit masks of the scene's layers 0 and 8 to 12.
    public const int LAYER_DEFAULT = 1 << 0;
    public const int LAYER_BATTLE_SCENE = 1 << 8;
    public const int LAYER_UI = 1 << 9;
    public const int LAYER_UNIT = 1 << 10;
    public const int LAYER_DEPLOY_AREA = 1 << 11;
    public const int LAYER_BATTLE_PREPARE_SCENE = 1 << 12;

    public enum MODULE_TYPE { LOGO, INITIAL, MAINMENU, MATCH, BATTLE, MAX }

    /// <summary>A player's race in a battle. Cards count races by <see cref="CARD_RACE"/>, and <c>Race.Type</c> from 1.</summary>
    public enum RACE_TYPE { HUMAN, DEVIL, FUSION, MAX }

    public enum CARD_RARITY { NONE, COMMON, RARE, EPIC, LENGENDARY, CONSTELLATION_LEGENDARY }

    public enum CARD_TYPE { CORE, BUILDING, ARMY, RACE_SKILL, COMMON_SKILL, MAX }

    public enum CARD_DEPLOY_RULE { FULL_FEILD, NORMAL, DEVIL_ARMY, CARD, MAX }

    /// <summary>The race that a card or unit belongs to; ORC suits every player.</summary>
    public enum CARD_RACE { ORC, HUMAN, DEVIL, FUSION, MAX }

    public enum UNIT_TYPE { CORE, BUILDING, ARMY, MAX }

    public enum UNIT_MOVE_TYPE { GROUND, FLY, UNDER_GROUND, MAX }

    public enum UNIT_ATTACK { GROUND, FLY_GROUND, MAX }

    public enum UNIT_TARGET { ALL, CORE, CORE_MAIN, CORE_BUILD, MAX }

    public enum UNIT_CHARACTERISTIC { SP_UNIT, SINGLE_ATTACKER, SINGLE_TANK, MULTI_UNIT, AREA_ATTACKER, MAX }

    public enum NetworkState { NOT_CONNECTED, WAIT, CONNECTED, OPPONENT_DATA_RECEIVED, START_RECEIVED }

    public enum PLAY_SIDE { PLAYER, ENEMY, MAX }

    public enum COLLIDE_LAYER { NONE, FEATHER, LIGHT, MIDDLE, HEAVY, VERY_HEAVY, SPUER_HEAVY, MAX }

    public enum SPECIAL_ABILITY_TYPE { PASSIVE, INITIATIVE, SPECIAL_INITIATIVE }

    /// <summary>Whether a player of the race may use the card.</summary>
    public static bool IsCardForRace(RACE_TYPE race, CARD_RACE cardRace) => cardRace switch
    {
        CARD_RACE.ORC => true,
        CARD_RACE.HUMAN => race == RACE_TYPE.HUMAN,
        CARD_RACE.DEVIL => race == RACE_TYPE.DEVIL,
        CARD_RACE.FUSION => race == RACE_TYPE.FUSION,
        _ => false,
    };
}
