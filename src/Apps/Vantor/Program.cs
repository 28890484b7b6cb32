// Prints one word to the console and ends without starting anything.
Console.WriteLine("Vantor");
