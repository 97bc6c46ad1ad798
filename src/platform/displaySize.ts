// A browser lays the page out anew by itself.
export {};
