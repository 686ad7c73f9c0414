import { expect, test } from 'vitest';
import { wrongSettings } from './settings';

const good = {
  VITE_BACKEND_URL: 'https://backend.example',
  VITE_BACKEND_KEY: 'key',
  VITE_SERVICE_URL: '/api',
  VITE_CALL_URL: 'wss://calls.example',
  VITE_EMERGENCY_NUMBERS: '600, +243 600 000 112',
};

const push = {
  VITE_PUSH_API_KEY: 'api-key',
  VITE_PUSH_APP_ID: 'app',
  VITE_PUSH_SENDER_ID: 'sender',
  VITE_PUSH_PROJECT_ID: 'project',
  VITE_PUSH_KEY: 'certificate',
};

test.each([
  [{}, []],
  [{ VITE_BACKEND_URL: '/backend', VITE_CALL_URL: '/' }, []],
  [{ VITE_BACKEND_URL: '' }, ['VITE_BACKEND_URL is missing']],
  [{ VITE_BACKEND_KEY: undefined }, ['VITE_BACKEND_KEY is missing']],
  [{ VITE_BACKEND_URL: 'http://backend.example' }, ['VITE_BACKEND_URL is "http://backend.example", not']],
  [{ VITE_SERVICE_URL: 'operator.example' }, ['VITE_SERVICE_URL is "operator.example", not']],
  [{ VITE_SERVICE_URL: '//operator.example' }, ['VITE_SERVICE_URL is "//operator.example", not']],
  [{ VITE_EMERGENCY_NUMBERS: '' }, ['VITE_EMERGENCY_NUMBERS is missing']],
  [{ VITE_EMERGENCY_NUMBERS: 'police, 600' }, ['VITE_EMERGENCY_NUMBERS is "police, 600", not']],
  [{ VITE_PUSH_API_KEY: '', VITE_PUSH_KEY: '' }, []],
  [{ ...push }, []],
  [{ ...push, VITE_PUSH_KEY: ' ' }, ['VITE_PUSH_KEY is missing']],
  [{ VITE_CALL_URL: 'https://calls.example' }, ['VITE_CALL_URL is "https://calls.example", not']],
])('a real build is told what is wrong with %j', (changed, expected) => {
  const told = wrongSettings({ ...good, ...changed });
  expect(told).toEqual(expected.map((beginning) => expect.stringContaining(beginning)));
});
