// What a call takes, written into its name as the contract has it:
//
//   'GET v1/Library/Books?DomainID=&Topic='
//   'POST v1/Library/Loan {DomainID, BookID, Reason?, Reader: {Name, Mail: null}}'
//
// - All that is named must come, letter for letter, and nothing else; "?" behind a name: it may lack.
// - `: null` (`=null` in a query): may be null, "null" and the like. `: any`: another organisation's id.
// - `: {...}` says what a member holds, `: [{...}]` what each one of a list does; else it holds anything.
// - `...` allows further members, and `in this order` behind the body means just that.
// - A name without a query or without a body leaves that unchecked.

interface Member {
  isOptional: boolean;
  value?: Shape | 'null' | 'any';
}
interface Shape {
  members: Map<string, Member>;
  isOpen: boolean;
  isOrdered: boolean;
}

export interface Terms {
  method: string;
  path: string;
  query?: Shape;
  body?: Shape;
}

const shapeOf = (members: [string, Member['value']][], isOrdered = false): Shape => ({
  members: new Map(
    members
      .filter(([name]) => name !== '...')
      .map(([name, value]) => [name.replace(/\?$/, ''), { isOptional: name.endsWith('?'), value }]),
  ),
  isOpen: members.some(([name]) => name === '...'),
  isOrdered,
});

/** Reads what stands between ":" and the next member; a list's "[" says nothing more. */
function readValue(tokens: string[]): Member['value'] {
  const word = tokens.splice(0, tokens[1] === '[' ? 3 : 2).at(-1);
  return word === '{' ? readBody(tokens) : word === 'any' ? 'any' : 'null';
}

/** Reads a body's members up to the "}" that ends them. */
function readBody(tokens: string[]): Shape {
  const members: [string, Member['value']][] = [];
  for (let token = tokens.shift(); token !== undefined && token !== '}'; token = tokens.shift()) {
    if (/^[{[\],]$/.test(token)) continue;
    members.push([token, tokens[0] === ':' ? readValue(tokens) : undefined]);
  }
  return shapeOf(members);
}

export function readTerms(name: string): Terms {
  const [, method = '', path = '', query, body] =
    /^(\w+) ([^\s?]+)(?:\?(\S*))?(?:\s+(\{.*))?$/s.exec(name) ?? [];
  if (!method) throw new Error(`"${name}" is no call.`);
  const pairs = query?.split('&').filter(Boolean);
  const tokens = body?.match(/[{}[\],:]|[^\s{}[\],:]+/g)?.slice(1);
  return {
    method,
    path,
    query:
      pairs &&
      shapeOf(
        pairs.map((pair) => {
          const [key = '', value] = pair.split('=');
          return [key, value === 'any' || value === 'null' ? value : undefined];
        }),
      ),
    body: tokens && { ...readBody(tokens), isOrdered: body?.endsWith('in this order') ?? false },
  };
}

const domainIds = /^(ref_)?(domain_?id|domianid|doaminid)$/i;
const isNothing = (value: unknown) =>
  value === null || (typeof value === 'string' && /^(undefined|null|NaN)$/.test(value));

/** What is wrong with a record, or undefined. */
function faultIn(record: unknown, shape: Shape | undefined, domainId?: number): string | undefined {
  if (Array.isArray(record)) {
    return record.map((one) => faultIn(one, shape, domainId)).find(Boolean);
  }
  if (!record || typeof record !== 'object') return shape && 'there is no record';
  const given = Object.entries(record);
  const names = given.map(([name]) => name);
  if (shape) {
    const known = [...shape.members.keys()];
    const strange = names.find((name) => !shape.isOpen && !known.includes(name));
    if (strange !== undefined) return `nobody asks for ${strange}`;
    const missing = known.find(
      (name) => !shape.members.get(name)?.isOptional && !names.includes(name),
    );
    if (missing) return `${missing} is missing`;
    const inOrder = known.filter((name) => names.includes(name)).join();
    if (shape.isOrdered && names.join() !== inOrder) return `the order must be ${inOrder}`;
  }
  for (const [name, value] of given) {
    const allowed = shape?.members.get(name)?.value;
    if (isNothing(value)) {
      if (shape && allowed !== 'null') return `${name} is ${String(value)}`;
    } else if (domainIds.test(name)) {
      const isOwn = domainId === undefined || Number(value) === domainId;
      if (!isOwn && allowed !== 'any') return `${name} ${String(value)} is not the signer's`;
    } else if (typeof allowed === 'object') {
      const fault = faultIn(value, allowed, domainId);
      if (fault) return `${name}: ${fault}`;
    }
  }
  return undefined;
}

/** Why a call isn't as its name says, or undefined. `domainId` is the signer's organisation. */
export function faultOf(
  terms: Terms,
  query: URLSearchParams,
  body: unknown,
  domainId?: number,
): string | undefined {
  const keys = [...query.keys()];
  const twice = keys.find((key, at) => keys.indexOf(key) !== at);
  if (twice) return `${twice} comes twice`;
  return (
    faultIn(Object.fromEntries(query), terms.query, domainId) ??
    (terms.body || typeof body === 'object' ? faultIn(body, terms.body, domainId) : undefined)
  );
}

/** The organisation that a call names, for those that nobody's credentials tell. */
export function namedDomain(query: URLSearchParams, body: unknown): unknown {
  const all = [...query, ...Object.entries(Object(body) as Record<string, unknown>)];
  return all.find(([name]) => domainIds.test(name))?.[1];
}
