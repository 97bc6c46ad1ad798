// Browsers update the layout by themselves.
export {};
