// What an organisation shows to everybody: its categories, its learning paths and what learners say.
import { accept, everybody, type Call, type Calls } from '../call.ts';
import { domainData, type Domain } from '../domain.ts';
import { homeRow } from './consumer-home.ts';
import { isWaiting } from './consumers.ts';
import { findUser } from './identity.ts';
import { listRow, pathsOf, pictureOf, type LearningPath } from './path-records.ts';

/**
 * The route for categories spreads each row over defaults, so one without a parent is sent with
 * ParentCategory_ID 0 and a missing CourseURL as empty text.
 */
interface Category {
  CategoryID: number;
  /** Left out for a category at the top. */
  ParentCategory_ID?: number;
  Name: string;
  CourseURL?: string;
}
interface Testimonial {
  full_name: string;
  Description: string;
  ProfilePhoto?: string;
}

const categoriesOf = domainData<Category[]>('categories', () => []);
const testimonialsOf = domainData<Testimonial[]>('testimonials', () => []);
/** What search engines are told of a topic, by its name: {"METATITLE": "..."}. */
const topicTextsOf = domainData<Record<string, Record<string, string>>>('topicTexts', () => ({}));

/**
 * Paths without a topic all share the topic "-".
 */
const topicOf = ({ TopicName }: LearningPath) => String(TopicName ?? '-');
/**
 * Topics have no stored ids. Their number is their place in this list, in the order in which the
 * paths first mention them, so adding or moving a path can renumber them.
 */
const topicNames = (domain: Domain) => [...new Set(pathsOf(domain).map(topicOf))];

/**
 * With the topics "Safety" and "Sales", a path about sales gets Ref_Topic_ID 2. The picture stands
 * after the spread so that it replaces one that listRow may have set.
 */
const publicRow = (call: Call, path: LearningPath) => ({
  ...listRow(call, path, true),
  Ref_Topic_ID: topicNames(call.domain).indexOf(topicOf(path)) + 1,
  ThumbnailURL: pictureOf(call, path),
});

/**
 * Expects word in lower case already, as only the texts are lowered here. An empty word is found
 * in everything, so an empty search lists all paths; a missing text counts as empty.
 */
const holds = (word: string, ...texts: unknown[]) =>
  texts.some((text) =>
    String(text ?? '')
      .toLowerCase()
      .includes(word),
  );

const withKey: Call['form'][] = ['plain'];

/**
 * MostViewed sorts before it cuts: with StartIndex 20 and Count 10 it returns the 21st to 30th
 * most viewed, a missing viewCount being 0. It uses toSorted because sorting in place could change
 * the order on which the topic numbers rest.
 */
export const publicPages: Calls = {
  'POST v1/User/CheckVerifiedUserAvailability?DomainID=&UserData=': accept(
    everybody,
    ({ domain, text }) => {
      // An unknown name gets an answer of the same shape, with empty texts and IsOTPValid false. A
      // known user who is still waiting gets false as well, but with the other fields filled.
      const user = findUser(domain, text('UserData'));
      return {
        UserCode: user?.UserCode ?? '',
        Email: user?.Email ?? '',
        IsOTPValid: !!user && !isWaiting(user),
        full_name: user ? `${user.FirstName} ${user.LastName}`.trim() : '',
        MobileNumber: user?.MobileNumber ?? '',
      };
    },
  ),
  'GET v2/Shared/GetCourseCategory?Ref_Domain_ID=&Flag=': accept(withKey, ({ domain }) =>
    categoriesOf(domain).map((row) => ({ ParentCategory_ID: 0, CourseURL: '', ...row })),
  ),
  'GET v1/User/GetUserTestimonials?Ref_Domain_ID=&Flag=': accept(everybody, ({ domain }) =>
    testimonialsOf(domain).map((row) => ({ ProfilePhoto: '', ...row })),
  ),
  'GET v1/Home/GetLearningPathListWithoutLogin?Ref_Domain_ID=': accept(withKey, (call) =>
    pathsOf(call.domain).map((path) => publicRow(call, path)),
  ),
  'GET v1/Home/MostViewed?DomainID=&Module=&StartIndex=&Count=': accept(withKey, (call) =>
    pathsOf(call.domain)
      .toSorted((one, other) => Number(other['viewCount'] ?? 0) - Number(one['viewCount'] ?? 0))
      .slice(call.number('StartIndex'), call.number('StartIndex') + call.number('Count'))
      .map((path) => homeRow(call, path)),
  ),
  'POST v1/GlobalSearch/ObjectsVisibleInCatalogue {Keyword, ObjectsType, Ref_Domain_ID}': accept(
    withKey,
    (call) => ({
      LearningPathObjects: pathsOf(call.domain)
        .filter((path) =>
          holds(call.text('Keyword').toLowerCase(), path.LearningPath_Name, path['Description']),
        )
        .map((path) => ({
          REF_LP_ID: path.REF_LP_ID,
          LearningPath_Name: path.LearningPath_Name,
          Description: path['Description'] ?? '',
          ThumbnailURL: pictureOf(call, path),
        })),
    }),
  ),
  'POST Admin/V2/Shared/ContentType {DomainID}': accept(withKey, (call) =>
    [...new Set(pathsOf(call.domain).map((path) => listRow(call, path, true).objectType))].map(
      (ContentType) => ({ ContentType }),
    ),
  ),
  'GET v2/Shared/ObjectParameterData?DomianID=&LIObjectType=&LIObjectID=': accept(
    withKey,
    ({ domain, number }) => {
      // Reverses the numbering of publicRow: 2 means the second topic name. A number outside the
      // list finds no name, and without texts the answer is an empty list.
      const texts = topicTextsOf(domain)[topicNames(domain)[number('LIObjectID') - 1] ?? ''];
      // {"METATITLE": "Safety"} becomes one row with METATITLE as ParameterIdentifier and "Safety"
      // as FieldValue.
      return Object.entries(texts ?? {}).map(([ParameterIdentifier, FieldValue]) => ({
        ParameterIdentifier,
        FieldValue,
      }));
    },
  ),
};
