import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';

import { URLS } from '../src/api/urls';
import { operations } from './operations';

const sources = path.join(__dirname, '../src');

const appCode = readdirSync(sources, { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.tsx?$/.test(file) && !/\.test\.|api\/urls/.test(file))
  .map((file) => readFileSync(path.join(sources, file), 'utf8'))
  .join('\n');

/** The operations that the app calls: the key in `URLS`, and the method if the call names it. */
const calls = [...appCode.matchAll(/(?:\b([a-z]+)(?:API|Data)[^()]*\(\s*)?\bURLS\.(\w+)/g)];

const variables = /:\w+/g;
const fits = (pattern: string, path: string) =>
  new RegExp(`^${pattern.replace(variables, '[^/]+')}$`).test(path.replace(variables, 'x'));

function isAnswered([, method, key]: RegExpExecArray) {
  const url = URLS[key as keyof typeof URLS];
  const path = url.slice(url.indexOf('/api/') + '/api/'.length);
  return Object.keys(operations).some((operation) => {
    const [served, route] = operation.split(' ');
    const sameMethod = !method || method.toUpperCase() === served;
    return sameMethod && (fits(route, path) || fits(path, route));
  });
}

test('the local service answers every operation that the app calls', () => {
  expect(calls.length).toBeGreaterThan(10);
  const unanswered = calls.filter((call) => !isAnswered(call)).map(([text]) => text);
  expect(unanswered).toEqual([]);
});
