/*
 * Runs the announcement component against prepared answers and follows three paths: links into the
 * app, a list asked for ahead, and closing an announcement. Calls go straight to the component
 * instance, and no test reads the rendered page. Loads and navigations run on after the call that
 * starts them, so the tests wait with `settled` before they look.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { CommonService, enAppSession, EncryptedStorage, MultiTenancy } from '@/appservices';
import { AnnouncementService, type UserAnnouncement } from '@/core/domain/announcement-service';
import { signIn } from '@/core/testing';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { WebDevice } from '@/device/web-device';
import { AnnouncementComponent } from './announcement.component';

/**
 * Waits 20 ms, which lets pending promises and the router finish.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 20));

describe('announcements', () => {
  it.each([
    ['on a phone', [providePhone()], false],
    ['in Microsoft Teams', [], true],
  ])('lead to a page of the app inside it %s', async (_, providers, isMSTeams) => {
    signIn({ providers, routes: [{ path: 'b2b/library', children: [] }] });
    TestBed.inject(CommonService).isMSTeams = isMSTeams;
    TestBed.inject(MultiTenancy).currentDomainModel = 'b2b';
    const list = TestBed.createComponent(AnnouncementComponent).componentInstance;
    // The link's 'library' gets the current domain model in front, which makes /b2b/library, the
    // one route set up above.
    list.OpenALinkClick({ Attachment: 'navigateLink/library' } as UserAnnouncement);
    await settled();
    expect(TestBed.inject(Router).url).toBe('/b2b/library');
  });

  it('that are asked for ahead stand there with the page, and only the first one has them', async () => {
    const { asked } = signIn({
      switches: [['chkModules', 'Announcement']],
      answers: { GetUserAnnouncements: { objAnnouncementList: [{ Message: 'Closed on Sunday' }] } },
    });
    const service = TestBed.inject(AnnouncementService);
    service.askAhead();
    await settled();
    const messages = () =>
      TestBed.createComponent(AnnouncementComponent)
        .componentInstance.AnnouncementList()
        .map(({ Message }) => Message);
    // Read right after creation, before any load of the component's own could end, so the message
    // must come from the list fetched ahead.
    expect(messages()).toEqual(['Closed on Sunday']);
    await settled();
    // Still one request: the first component's own load used the answer that was already there.
    expect(asked('GetUserAnnouncements')).toHaveLength(1);
    // The early list is handed over once, so a second component starts empty.
    expect(messages()).toEqual([]);

    service.askAhead();
    await settled();
    // The list was fetched for another user code, so it must not be shown to this one.
    TestBed.inject(EncryptedStorage).set(enAppSession.UserCode, 'the next learner');
    expect(messages()).toEqual([]);
  });

  it('stay until the server has marked them read, and open web pages alone', async () => {
    const news = { Ref_User_Announcements_Id: 3, Message: 'Closed on Sunday', ButtonLabel: 'More' };
    const opened: string[] = [];
    // Kept in a variable because the test changes the answers between the two clicks.
    const answers: Record<string, unknown> = {
      GetUserAnnouncements: { objAnnouncementList: [news] },
      UpdateUserAnnouncementsReadStatus: { Status: 0 },
    };
    const device = new WebDevice();
    // Records the addresses instead of opening windows.
    device.windows.openOutside = (address) => opened.push(address);
    const { asked } = signIn({
      answers,
      session: { domainUrl: 'https://learn.acme.example' },
      providers: [{ provide: Device, useValue: device }],
    });
    const list = TestBed.createComponent(AnnouncementComponent).componentInstance;
    await settled();
    const shown = list.AnnouncementList()[0]!;
    await list.OpenACloseClick(shown);
    // Status 0 means not marked, so no reload follows and the count stays at one.
    expect(asked('GetUserAnnouncements')).toHaveLength(1);
    expect(asked('ReadStatus')[0]?.body).toMatchObject({
      objAnnouncement: { UserCode: 'jdoe', Ref_User_Announcements_Id: 3 },
    });
    answers['UpdateUserAnnouncementsReadStatus'] = { Status: 1 };
    // A null list must end as an empty one, not as an error.
    answers['GetUserAnnouncements'] = { objAnnouncementList: null };
    await list.OpenACloseClick(shown);
    expect(list.AnnouncementList()).toEqual([]);

    for (const Attachment of [
      'javascript:alert(1)',
      'navigateLink/payroll',
      'https://a.example/',
      'www.acme.example/news',
      '/files/rules.pdf',
    ]) {
      list.OpenALinkClick({ ...shown, Attachment });
    }
    // The script address and the unknown app page open nothing. The address without a scheme gets
    // https, and the path is put on the organisation's site.
    expect(opened).toEqual([
      'https://a.example/',
      'https://www.acme.example/news',
      'https://learn.acme.example/files/rules.pdf',
    ]);
  });
});
