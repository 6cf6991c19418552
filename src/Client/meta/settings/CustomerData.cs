namespace Client;

/// <summary>The topic of a request to the customer service.</summary>
public enum CustomerType { Customer_1 = 1, Customer_2 = 2, Customer_3 = 3, Customer_4 = 4, Customer_5 = 5 }

/// <summary>A topic with the text key of its name.</summary>
public sealed class CustomerData(CustomerType type, string desstring)
{
    public CustomerType m_type = type;
    public string m_desstring = desstring;
}
