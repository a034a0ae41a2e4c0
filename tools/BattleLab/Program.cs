using Quorvex.Battle.Lab;

return new Laboratory(Console.Out, Console.Error, Computers.Play).Run(args);
