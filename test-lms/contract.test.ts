import assert from 'node:assert/strict';
import { test } from 'node:test';
import { faultOf, readTerms } from './contract.ts';

const search = readTerms('GET v1/Books?DomainID=&Topic=&Owner?=null');
const loan = readTerms(
  'POST v1/Loan {DomainID, Book, Day?, Mail: null, Readers: [{Name, Ref_Domain_ID: any}]} in this order',
);
const readers = [{ Name: 'Ann', Ref_Domain_ID: '8' }];
const whole = { DomainID: '7', Book: 1, Mail: null, Readers: readers };

const queries: [string, RegExp | undefined][] = [
  ['DomainID=7&Topic=', undefined],
  ['Topic=a&Owner=null&DomainID=7', undefined],
  ['DomainID=7&topic=a', /nobody asks for topic/],
  ['DomainID=7', /Topic is missing/],
  ['DomainID=8&Topic=a', /DomainID 8 is not the signer's/],
  ['DomainID=7&Topic=undefined', /Topic is undefined/],
  ['DomainID=7&Topic=a&Topic=b', /Topic comes twice/],
];
for (const [query, fault] of queries) {
  test(`the query ${query} is ${fault ? 'refused' : 'as agreed'}`, () => {
    const found = faultOf(search, new URLSearchParams(query), '', 7);
    if (fault) assert.match(found ?? '', fault);
    else assert.equal(found, undefined);
  });
}

const bodies: [string, unknown, RegExp | undefined][] = [
  ['whole', whole, undefined],
  [
    'in another order',
    { Book: 1, DomainID: 7, Mail: null, Readers: readers },
    /the order must be DomainID,Book,Mail,Readers/,
  ],
  ['with a number that was none', { ...whole, Book: null }, /Book is null/],
  ['with a list that lacks something', { ...whole, Readers: [{ Name: 'Ann' }] }, /Readers: Ref_/],
  ['of one text', 'Ann', /there is no record/],
];
for (const [name, body, fault] of bodies) {
  test(`a body ${name} is ${fault ? 'refused' : 'as agreed'}`, () => {
    const found = faultOf(loan, new URLSearchParams(), body, 7);
    if (fault) assert.match(found ?? '', fault);
    else assert.equal(found, undefined);
  });
}
