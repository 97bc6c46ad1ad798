import { expect, test, vi } from 'vitest';

test('makes requests fail and tasks wait while the phone is offline', async () => {
  const fakeFetch = vi.fn(async () => new Response('{}'));
  window.fetch = fakeFetch;
  const { onConnectionChange } = await import('./network');
  const { whenConnected } = await import('./whenConnected');
  const connections: string[] = [];
  const unsubscribe = onConnectionChange((connection) => connections.push(connection));

  window.device.network.set('none');
  await expect(window.fetch('https://api.example/')).rejects.toThrow(TypeError);
  const xhr = new XMLHttpRequest();
  xhr.open('GET', 'https://api.example/');
  const failed = new Promise((resolve) => xhr.addEventListener('error', resolve));
  xhr.send();
  await failed;
  expect(fakeFetch).not.toHaveBeenCalled();

  const task = vi.fn();
  whenConnected(task);
  window.device.network.set('cellular');
  expect((await window.fetch('https://api.example/')).ok).toBe(true);
  expect(connections).toEqual(['none', 'cellular']);
  unsubscribe();
  window.device.network.set('wifi');
  expect(task).toHaveBeenCalledOnce();
});
