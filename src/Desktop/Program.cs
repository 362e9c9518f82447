System.Console.WriteLine("Zemvora2");
