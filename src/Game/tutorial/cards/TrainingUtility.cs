using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>What lessons about cards are written with.</summary>
public static class TrainingUtility
{
    /// <summary>The player's own side is always the first in the tutorial.</summary>
    public enum Side { MainSide, OpponentSide }

    /// <summary>Where a card goes: where it is dropped, into a cell, or onto a unit.</summary>
    public enum DeployModifier { Free, Grid, Unit }

    /// <summary>Lets everything below a root be touched, or nothing.</summary>
    public static void SetBlockRaycasts(Node markRoot, bool value) => markRoot.Get<Group>()?.Blocks = value;

    /// <summary>The first unit of a kind on one side.</summary>
    public sealed class UnitIdentifier
    {
        public Side Where;
        public int ID;

        public KSQuorvexAI? Find()
        {
            if (QXBattle.Instance is not { Sim.Units.AliveAIs: var units })
                return null;
            for (var i = 0; i < units.Count; i++)
                if (units[i].Def.ID == ID && units[i].Side == (int)Where)
                    return units[i];
            return null;
        }
    }

    /// <summary>Where a card has to go.</summary>
    public sealed class DeployLimitDefinition
    {
        public DeployModifier Modifier;
        public Byte2 Grid;
        public UnitIdentifier Unit = new();

        /// <summary>False while the unit is missing.</summary>
        public bool HasTarget => Modifier != DeployModifier.Unit || Unit.Find() is not null;

        /// <summary>The point of the field; its middle where the unit is missing.</summary>
        public Vector3 TargetPosition =>
            Modifier == DeployModifier.Unit ? Unit.Find()?.Position.ToVector3() ?? default
            : QXBattle.Instance is { Sim: { } sim } ? sim.Grid.GridToFPoint(Grid).ToVector3() : default;
    }

    /// <summary>Hears of a card's play, and says where it goes.</summary>
    public sealed class CardDeployTrace(DeployLimitDefinition? limit = null)
    {
        public bool IsDeployed { get; private set; }

        public bool OnDeploy(Vector3 pos) => IsDeployed = true;

        public Vector3 OnModify(Vector3 pos) => limit is { Modifier: not DeployModifier.Free } ? limit.TargetPosition : pos;
    }
}
