// Browsers update the layout automatically.
export {};
