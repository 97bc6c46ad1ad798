import { expect, test, vi } from 'vitest';

// The module replaces `fetch` when it loads.
const fakeFetch = vi.fn(async () => new Response('{}'));
window.fetch = fakeFetch;
const { onConnectionChange } = await import('./network');
const { whenConnected } = await import('./whenConnected');
const { network } = window.device;

test('makes requests fail while the phone is offline', async () => {
  network.set('none');
  await expect(window.fetch('https://api.example/')).rejects.toThrow(TypeError);
  const xhr = new XMLHttpRequest();
  xhr.open('GET', 'https://api.example/');
  const failed = new Promise((resolve) => xhr.addEventListener('error', resolve));
  xhr.send();
  await failed;
  expect(fakeFetch).not.toHaveBeenCalled();

  network.set('cellular');
  expect((await window.fetch('https://api.example/')).ok).toBe(true);
});

test('reports connection changes until the listener unsubscribes', () => {
  const connections: string[] = [];
  const unsubscribe = onConnectionChange((connection) => connections.push(connection));
  network.set('none');
  network.set('cellular');
  unsubscribe();
  network.set('wifi');
  expect(connections).toEqual(['none', 'cellular']);
});

test('runs a waiting task only once, when the connection returns', () => {
  network.set('none');
  const task = vi.fn();
  whenConnected(task);
  expect(task).not.toHaveBeenCalled();
  network.set('cellular');
  network.set('wifi');
  expect(task).toHaveBeenCalledOnce();
});
