// How organisations hang together, and how an app for many of them finds one.
import { accept, everybody, type Calls } from '../call.ts';
import { allDomains, domainData, siteOf, type Domain } from '../domain.ts';

/** The id of the organisation above; 0 for one that stands by itself. */
const parentOf = domainData('parent', () => 0);

export const childrenOf = (domain: Domain) =>
  allDomains().filter((other) => parentOf(other) === domain.id);

/** People know their organisation by the first part of its address. */
const codeOf = ({ addresses }: Domain) => addresses[0]?.split(/[.:]/)[0];

export const organisations: Calls = {
  'GET v1/DomainSettings/DomainName?DomainName=&ParentDomainName=': accept(
    ['plain', 'build'],
    ({ text }) =>
      allDomains()
        .filter((domain) => codeOf(domain) === text('DomainName'))
        .map((domain) => ({
          DomainUrl: siteOf(domain),
          BrandingUrl: `${siteOf(domain)}/assets/${domain.id}`,
        })),
  ),
  'GET v1/DomainSettings/GetAllDomain': accept(everybody, () =>
    allDomains().map((domain) => ({
      Ref_Domain_ID: domain.id,
      Parent_ID: parentOf(domain),
      DomainName: domain.addresses[0],
    })),
  ),
};
